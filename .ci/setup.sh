# shellcheck shell=bash
# Shared by ./play and ./check: installs what Simmer is built with, and builds it.

cd "$(dirname "${BASH_SOURCE[0]}")/.."
export LC_ALL=C.UTF-8

say() {
    if [ -t 1 ]; then printf '\n\033[1m%s\033[0m\n' "$*"; else printf '\n%s\n' "$*"; fi
}

fail() {
    say "$*" >&2
    exit 1
}

# Runs a long step and shows the latest line of what it says. All of it shows only when it fails.
watch_step() {
    local log
    log=$(mktemp)
    if "$@" </dev/null 2>&1 | tee "$log" | latest_line; then
        rm "$log"
    else
        tail -n 40 "$log" >&2
        rm "$log"
        return 1
    fi
}

latest_line() {
    if [ -t 1 ]; then
        awk -v width="$(($(tput cols 2>/dev/null || echo 80) - 4))" \
            '{ printf "\r\033[K  %s", substr($0, 1, width); fflush() } END { printf "\r\033[K" }'
    else
        # Without a terminal, every 200th line is enough as a sign of life.
        awk 'NR % 200 == 0 { print "  " $0; fflush() }'
    fi
}

missing_packages() {
    dpkg-query -W -f '${Package} ${db:Status-Status}\n' 2>/dev/null | awk '
        FNR == NR { installed[$1] = $2 == "installed" || installed[$1]; next }
        /^#|^$/ || installed[$1] { next }
        $2 ~ /^\(/ { command = substr($2, 2, length($2) - 2); if (!system("command -v " command " >/dev/null")) next }
        { print $1 }' - .ci/packages
}

install_packages() {
    local missing system root=()
    missing=$(missing_packages | xargs)
    [ -n "$missing" ] || return 0
    system=$(. /etc/os-release 2>/dev/null && echo "${PRETTY_NAME:-}")

    say "Installing Debian packages: $missing"
    command -v apt-get >/dev/null ||
        fail "This is ${system:-no Debian}: please install what .ci/packages lists in its own way."
    if [ "$(id -u)" != 0 ]; then
        command -v sudo >/dev/null ||
            fail "Only root can install them. As root: apt-get install $missing"
        sudo ${CI:+-n} true || fail "Without sudo's permission nothing can be installed. As root: apt-get install $missing"
        root=(sudo)
    fi

    local apt=("${root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get -o DPkg::Lock::Timeout=300)
    watch_step "${apt[@]}" -o APT::Update::Error-Mode=any update ||
        fail "The lists of Debian packages can't be fetched. Is there a network connection?"
    # shellcheck disable=SC2086
    watch_step "${apt[@]}" install -y --no-install-recommends $missing ||
        fail "Not all packages could be installed. They are named as in Debian 12; this is $system."
}

install_content_packages() {
    [ content/node_modules/.package-lock.json -nt content/package-lock.json ] && return
    npm ls --prefix content >/dev/null 2>&1 && return
    say "Fetching the picture set and the fonts"
    watch_step npm ci --prefix content ||
        fail "The picture set and the fonts can't be fetched. Is there a network connection?"
}

# build PRESET TARGET...
build() {
    local preset=$1 memory jobs
    shift
    if [ ! -e "build/$preset/build.ninja" ]; then
        say "Preparing the build"
        local version
        version=$(cmake --version | awk 'NR == 1 { print $3 }')
        printf '3.25\n%s\n' "$version" | sort --version-sort --check=quiet ||
            fail "Simmer needs CMake 3.25 or newer; this is $version."
        watch_step cmake --preset "$preset" || fail "The build can't be prepared; the lines above say why."
    fi
    # The compiler takes up to a gigabyte for each job.
    memory=$(awk '/MemAvailable/ { print int($2 / 1000000) + 1 }' /proc/meminfo)
    jobs=$(nproc)
    cmake --build "build/$preset" -j "$((memory < jobs ? memory : jobs))" --target "$@" ||
        fail "The build failed; the lines above say why."
}

install_packages
install_content_packages
