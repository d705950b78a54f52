# Sourced by build.sh: installs or names what the packages do not carry.
find_dotnet() {
  local sdks
  sdks=$(DOTNET_SYSTEM_GLOBALIZATION_INVARIANT=1 dotnet --list-sdks 2>/dev/null | sed -n '/^10\./{s/.*\[\(.*\)\].*/\1/p;q;}') || true
  if [[ ! $sdks ]]; then
    echo "The .NET 10 SDK is missing. Get it from https://dot.net/download, and see that \"dotnet\" is on the PATH." >&2
    return 1
  fi
  export DOTNET_ROOT=${sdks%?sdk} # by themselves, programs look for the runtime in the usual place only
}

install_what_is_missing() {
  find_dotnet || return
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
    local sudo="sudo " how="Install with"
    command -v sudo >/dev/null || { sudo= how="Install as root with"; }
    echo "Missing: ${missing[*]}. $how: ${sudo}apt-get update && ${sudo}apt-get install --no-install-recommends ${missing[*]}" >&2
    return 1
  fi
  echo "Installing ${missing[*]} with apt-get, and what they depend on…" >&2
  can_write "$root/build" || return
  local log=$root/build/apt.log
  { apt-get update && DEBIAN_FRONTEND=noninteractive apt-get install -y --no-install-recommends "${missing[@]}"; } 2>&1 \
    | tee "$log" | now_and_then >&2 || { tail -n 15 "$log" >&2; return 1; }
}

# can_write FOLDER: makes it when it is missing, or tells why nothing can be built there.
can_write() {
  local reason other owner
  reason=$(export LC_ALL=C; { mkdir -p "$1" && echo >"$1/.written"; } 2>&1)
  other=$(find "$1" ! -writable -print -quit 2>/dev/null)
  if [[ ! $reason && ! $other ]]; then return; fi

  [[ -e $1 ]] || other=$root
  owner=$(ls -ld "$other" | awk '{ print $3 }')
  if [[ $reason != *[Rr]"ead-only"* && $owner != "$(id -un)" ]]; then
    echo "$other belongs to $owner, perhaps since a start with sudo. Take it back with: sudo chown -R $(id -un) '$root'" >&2
  else
    echo "Nothing can be built in $1: ${reason##*: }. Make room, or copy this folder to where you can write." >&2
  fi
  return 1
}

# Of many lines, shows one every ten seconds.
now_and_then() {
  local line next=$((SECONDS + 10))
  while IFS= read -r line; do
    if ((SECONDS >= next)); then echo "  $line"; next=$((SECONDS + 10)); fi
  done
}
