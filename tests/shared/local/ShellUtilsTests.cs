/*
 * Runs a real shell script through ShellUtils.Start and checks the log, the exception for a failed
 * program and the lookup by name.
 */
using System.Runtime.Versioning;

namespace Corvane.Tests;

public class ShellUtilsTests
{
    [UnixFact("Windows has no shell scripts.")]
    [UnsupportedOSPlatform("windows")]
    public async Task ProgramIsFoundByItsNameAndItsFailureIsReported()
    {
        string folder = Directory.CreateTempSubdirectory("corvane").FullName;
        string script = Path.Combine(folder, "hello.sh");
        // The script prints its first argument and exits with its second, so each call below
        // chooses its own exit code.
        File.WriteAllText(script, "#!/bin/sh\necho \"hello $1\"\nexit $2\n");
        File.SetUnixFileMode(script, UnixFileMode.UserRead | UnixFileMode.UserExecute);
        var log = TestLog.Capture();

        // If a shell parsed this argument again, "exit 5" would run as a command instead of being
        // printed.
        await ShellUtils.Start("hello", ["two words; exit 5", "0"], folder);
        var failure = await Assert.ThrowsAsync<InvalidOperationException>(() => ShellUtils.Start("hello", ["", "3"], folder));

        Assert.Contains("hello two words; exit 5", log);
        Assert.Contains($"{script} finished", log);
        Assert.Equal($"{script} FAILED: exitcode 3", failure.Message);
        Assert.Equal("no-such-program", ShellUtils.FullPath("no-such-program"));
        Directory.Delete(folder, recursive: true);
    }
}
