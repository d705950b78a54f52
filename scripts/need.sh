# Sourced by build.sh: installs or names what the packages do not carry.
install_what_is_missing() {
  local sdks
  sdks=$(DOTNET_SYSTEM_GLOBALIZATION_INVARIANT=1 dotnet --list-sdks 2>/dev/null | sed -n '/^10\./{s/.*\[\(.*\)\].*/\1/p;q;}') || true
  if [[ ! $sdks ]]; then
    echo "The .NET 10 SDK is missing. Get it from https://dot.net/download, and see that \"dotnet\" is on the PATH." >&2
    return 1
  fi
  export DOTNET_ROOT=${sdks%?sdk} # by themselves, programs look for the runtime in the usual place only

  local missing=() libs
  command -v npm >/dev/null || missing+=(npm) # fonts and icon silhouettes come as npm packages
  if [[ $(uname -s) == Linux ]]; then
    libs=$(PATH=$PATH:/sbin:/usr/sbin ldconfig -p)
    grep -q 'libicuuc\.so' <<<"$libs" || missing+=(libicu-dev) # brings the release's own libicu; prices and upper-casing by language need it
    grep -q 'libssl\.so' <<<"$libs" || missing+=(openssl ca-certificates)
    grep -q 'libEGL\.so\.1' <<<"$libs" || missing+=(libegl1)
    grep -qE 'libGL\.so\.1|libOpenGL\.so\.0' <<<"$libs" || missing+=(libgl1)
    if [[ ! -e /dev/dri ]] && command -v dpkg >/dev/null && ! dpkg -s libgl1-mesa-dri >/dev/null 2>&1; then missing+=(libgl1-mesa-dri); fi # software drawing
    if [[ ${need_virtual_screen:-} ]]; then
      command -v Xvfb >/dev/null || missing+=(xvfb)
      command -v xdotool >/dev/null || missing+=(xdotool)
    fi
  fi
  ((${#missing[@]})) || return 0

  if ! command -v apt-get >/dev/null; then
    echo "Missing, by Debian's names: ${missing[*]}. Install them with this system's package manager." >&2
    return 1
  elif [[ $(id -u) != 0 ]]; then
    echo "Missing: ${missing[*]}. Install with: sudo apt-get install --no-install-recommends ${missing[*]}" >&2
    return 1
  fi
  echo "Installing ${missing[*]} with apt-get, and what they depend on…" >&2
  local log=$root/build/apt.log
  mkdir -p "$root/build"
  { apt-get update && DEBIAN_FRONTEND=noninteractive apt-get install -y --no-install-recommends "${missing[@]}"; } 2>&1 \
    | tee "$log" | now_and_then >&2 || { tail -n 15 "$log" >&2; return 1; }
}

# Of many lines, shows one every ten seconds.
now_and_then() {
  local line next=$((SECONDS + 10))
  while IFS= read -r line; do
    if ((SECONDS >= next)); then echo "  $line"; next=$((SECONDS + 10)); fi
  done
}
