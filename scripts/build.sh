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

# compile PROJECT: with all that it refers to, which includes the content builder.
compile() {
  local stamp=$root/build/compiled-${1##*/} sources=("$root"/{src,tools,$1} "$root"/*.props)
  # Folders count too: a deleted file changes only its folder.
  if [[ -e $stamp && -z $(find "${sources[@]}" -newer "$stamp" -print -quit) ]]; then return; fi
  local hint=; [[ -d $root/build/bin ]] || hint=" (the first time fetches libraries and takes a minute or two)"
  mkdir -p "$root/build" && touch "$stamp.next"
  echo "Step 1 of 2: compiling$hint…" >&2
  # One build process: the projects form a chain, and more would only cost their start.
  dotnet build "$root/$1" -c Release -p:Bake=false -m:1 -v m -tl:off 2>&1 | show_build "$hint" >&2 \
    || { echo "The code did not compile." >&2; return 1; }
  mv "$stamp.next" "$stamp"
  echo "Step 2 of 2: baking what changed in content/…" >&2
}

build() { install_what_is_missing && compile "$1" && "$(program ContentBuilder)" >&2; }
