# Sourced by play, test and workbench, with $root set: compiles what changed and bakes the content.
. "$root/scripts/need.sh"
export DOTNET_NOLOGO=1 DOTNET_CLI_TELEMETRY_OPTOUT=1

program() { echo "$root/build/bin/$1/release/$1"; }

compile() {
  local stamp=$root/build/compiled
  # Folders count too: a deleted file changes only its folder.
  if [[ -e $stamp && -z $(find "$root"/{src,tools,tests} "$root"/*.{props,slnx} -newer "$stamp" -print -quit) ]]; then return; fi
  mkdir -p "$root/build" && touch "$stamp.next"
  echo "Compiling…" >&2
  local said # one build process: the projects form a chain, and more would only cost their start
  said=$(dotnet build "$root/Pembra.slnx" -c Release -m:1 -v q -tl:off 2>&1) || { awk '!seen[$0]++' <<<"$said" >&2; return 1; }
  mv "$stamp.next" "$stamp"
}

fetch_fonts() {
  [[ $root/content/node_modules/.package-lock.json -nt $root/content/package-lock.json ]] \
    || (cd "$root/content" && npm ci --silent --no-audit --no-fund >&2)
}

build() { compile && fetch_fonts && "$(program ContentBuilder)" >&2; }
