# Sourced by play, test and workbench, with $root set: compiles what changed and bakes the content.
export DOTNET_NOLOGO=1 DOTNET_CLI_TELEMETRY_OPTOUT=1
. "$root/scripts/need.sh"

program() { echo "$root/build/bin/$1/release/$1"; }

# Of the build's output the mistakes, each once, and in a first or slow build the name of each project that is done.
show_build() {
  local line said= slow=$((SECONDS + 10))
  while IFS= read -r line; do
    case $line in
      *" -> "*) if [[ $1 ]] || ((SECONDS >= slow)); then echo " ${line%% -> *}"; fi ;;
      *"Error(s)"* | *"Warning(s)"*) ;;
      *error* | *warning*) [[ $said == *"$line"* ]] || echo "$line"; said+=$line$'\n' ;;
    esac
  done
}

is_compiled() {
  local sources=("$root"/{src,tools,$1} "$root"/*.props)
  # Folders count too: a deleted file changes only its folder.
  [[ -e $stamp && -z $(find "${sources[@]}" -newer "$stamp" -print -quit) ]]
}

# compile PROJECT: with all that it refers to, which includes the content builder.
compile() {
  local stamp=$root/build/compiled-${1##*/}
  if is_compiled "$1"; then return; fi
  can_write "$root/build" || return
  ( # two starts in one folder take turns
    if command -v flock >/dev/null && ! flock -n 9; then
      echo "Waiting for another start that is compiling here…" >&2
      flock 9
      if is_compiled "$1"; then exit; fi
    fi
    hint=; [[ -d $root/build/bin ]] || hint=" (the first time fetches libraries and takes a minute or two)"
    touch "$stamp.next"
    echo "Step 1 of 2: compiling$hint…" >&2
    # One build process: the projects form a chain, and more would only cost their start. What stays behind of it must not keep the turn.
    dotnet build "$root/$1" -c Release -p:Bake=false -m:1 -v m -tl:off 2>&1 9>&- | show_build "$hint" >&2 \
      || { echo "The code did not compile." >&2; exit 1; }
    mv "$stamp.next" "$stamp"
    echo "Step 2 of 2: baking what changed in content/…" >&2
  ) 9>"$root/build/.turn"
}

build() {
  # The SDK, npm and the content builder keep what they fetch and make in the home folder.
  local -x HOME=${HOME:-/nowhere}
  local place
  for place in "$HOME" "$HOME"/{.dotnet,.nuget,.nuget/packages,.npm,.cache,.cache/pembra,.cache/pembra/bake}; do
    if [[ ! -w $place && ( -e $place || $place == "$HOME" ) ]]; then
      HOME=$root/build/home
      mkdir -p "$HOME" 2>/dev/null || true
      break
    fi
  done
  install_what_is_missing && compile "$1" && "$(program ContentBuilder)" >&2
}
