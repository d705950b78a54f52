# Sourced by build.sh: installs or names what the packages do not carry.
missing=()
want() { missing+=("$1"); }
if ! DOTNET_SYSTEM_GLOBALIZATION_INVARIANT=1 dotnet --list-sdks 2>/dev/null | grep -q '^10\.'; then want dotnet-sdk-10.0; fi
command -v npm >/dev/null || want npm # fonts and icon silhouettes come as npm packages
if [[ $(uname -s) == Linux ]]; then
  libs=$(PATH=$PATH:/sbin:/usr/sbin ldconfig -p)
  grep -q 'libicuuc\.so' <<<"$libs" || want libicu-dev # brings the release's own libicu; prices and upper-casing by language need it
  grep -q 'libEGL\.so\.1' <<<"$libs" || want libegl1
  grep -qE 'libGL\.so\.1|libOpenGL\.so\.0' <<<"$libs" || want libgl1
  if [[ ! -e /dev/dri ]] && command -v dpkg >/dev/null && ! dpkg -s libgl1-mesa-dri >/dev/null 2>&1; then want libgl1-mesa-dri; fi # software drawing
  if [[ ${need_virtual_screen:-} ]]; then
    command -v Xvfb >/dev/null || want xvfb
    command -v xdotool >/dev/null || want xdotool
  fi
fi
if ((${#missing[@]})); then
  if [[ $(id -u) != 0 ]] || ! command -v apt-get >/dev/null \
    || ! { apt-get update -qq && DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "${missing[@]}"; } >&2; then
    echo "Missing: ${missing[*]}. Install with: sudo apt-get install -y ${missing[*]}" >&2
    echo "Where apt-get has no dotnet-sdk-10.0, install the .NET 10 SDK by its own installer." >&2
    exit 1
  fi
fi
