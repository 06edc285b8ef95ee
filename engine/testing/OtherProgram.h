/*
 * Starts a command with its standard input and output tied to two pipes, through which a test
 * sends it lines and reads its replies. Hear() blocks until a whole line has come, so the test
 * must know when the program will speak.
 */
#pragma once

#include <array>
#include <csignal>
#include <cstdio>
#include <fcntl.h>
#include <stdexcept>
#include <string>
#include <sys/wait.h>
#include <unistd.h>
#include <vector>

namespace engine::testing {

// A program that runs beside a test and talks with it line by line. The destructor ends the program.
class OtherProgram {
public:
    explicit OtherProgram(std::vector<std::string> command)
    {
        std::array<int, 2> in, out;
        // O_CLOEXEC closes these descriptors in the new program. The copies that dup2() makes lack
        // the flag and stay open.
        if (pipe2(in.data(), O_CLOEXEC) != 0 || pipe2(out.data(), O_CLOEXEC) != 0)
            throw std::runtime_error("There are no pipes.");
        std::vector<char*> arguments;
        for (std::string& argument : command)
            arguments.push_back(argument.data());
        arguments.push_back(nullptr);
        _process = fork();
        if (_process == 0) {
            dup2(in[0], STDIN_FILENO);
            dup2(out[1], STDOUT_FILENO);
            execvp(arguments.front(), arguments.data());
            // Reached only if the command can't be run. Hear() then meets the end of the output
            // and throws.
            _exit(127);
        }
        close(in[0]);
        // If this end stayed open here, Hear() would wait forever after the program has ended.
        close(out[1]);
        _in = fdopen(in[1], "w");
        _out = fdopen(out[0], "r");
    }
    ~OtherProgram()
    {
        // The program must end on SIGTERM, or the next line waits on.
        kill(_process, SIGTERM);
        waitpid(_process, nullptr, 0);
        std::fclose(_in);
        std::fclose(_out);
    }
    OtherProgram(const OtherProgram&) = delete;
    OtherProgram& operator=(const OtherProgram&) = delete;

    void Say(const std::string& line)
    {
        std::fputs((line + "\n").c_str(), _in);
        std::fflush(_in);
    }
    // Waits for its next line.
    std::string Hear()
    {
        std::string line;
        for (int letter; (letter = std::fgetc(_out)) != '\n'; line += static_cast<char>(letter))
            if (letter == EOF)
                throw std::runtime_error("The other program says nothing more.");
        return line;
    }

private:
    pid_t _process;
    std::FILE* _in;
    std::FILE* _out;
};

} // namespace engine::testing
