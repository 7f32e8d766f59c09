using System.Diagnostics;

namespace Corvane.Play;

/// <summary>A display without a monitor. Its mouse and keyboard are controlled with <c>xdotool</c>.</summary>
sealed class VirtualDisplay : IDisposable
{
    readonly Process _server;
    readonly string _name;

    public VirtualDisplay()
    {
        // With -fbdir, the display stores its pixels in a file, from which pictures are saved. The display is larger than the window,
        // because otherwise the window wouldn't get its full size.
        // Without -noreset, the display would restart when its last program ends, and refuse a program that starts at that moment.
        string[] arguments = ["-displayfd", "1", "-screen", "0", "1440x810x24", "-fbdir", Folder, "-nolisten", "tcp", "-noreset"];
        _server = Start(new ProcessStartInfo("Xvfb", arguments));
        _name = ":" + _server.StandardOutput.ReadLine();
    }

    /// <summary>A folder for temporary files, which is deleted with the display.</summary>
    public string Folder { get; } = Directory.CreateTempSubdirectory("corvane-play").FullName;

    /// <summary>Starts a program on this display.</summary>
    public Process Start(ProcessStartInfo program)
    {
        program.RedirectStandardInput = program.RedirectStandardOutput = program.RedirectStandardError = true;
        program.UseShellExecute = false;
        // The display itself has no name yet when it starts.
        if (_name != null)
            program.Environment["DISPLAY"] = _name;
        return Process.Start(program) ?? throw new InvalidOperationException($"{program.FileName} didn't start.");
    }

    /// <summary>Moves the mouse, types or changes the window. Throws if that fails.</summary>
    /// <param name="words">The arguments of <c>xdotool</c>, such as <c>mousemove 10 20 click 1</c>.</param>
    public void Control(params ReadOnlySpan<string> words) => Run("xdotool", [.. words]);

    /// <summary>Does the same as <see cref="Control"/>, but returns false if that fails, for example because there is no window yet.</summary>
    public bool TryControl(params ReadOnlySpan<string> words)
    {
        using var tool = Start(new ProcessStartInfo("xdotool", [.. words]));
        tool.StandardError.ReadToEnd();
        tool.WaitForExit();
        return tool.ExitCode == 0;
    }

    /// <summary>Sets the layouts of the keyboard, such as "us,ru". Only letters of these layouts can be typed.</summary>
    public void UseKeyboard(string layouts) => Run("setxkbmap", layouts);

    /// <summary>Saves a picture of the display in the folder <c>pictures</c> beside the compiled tests, and returns its path.</summary>
    public string Save(string name) => XwdPicture.Save(Path.Combine(Folder, "Xvfb_screen0"), name);

    /// <summary>Ends a process and all that it has started, if it is still running.</summary>
    public static void End(Process process)
    {
        if (!process.HasExited)
            process.Kill(entireProcessTree: true);
        process.WaitForExit();
        process.Dispose();
    }

    public void Dispose()
    {
        End(_server);
        Directory.Delete(Folder, recursive: true);
    }

    void Run(string program, params IEnumerable<string> arguments)
    {
        using var process = Start(new ProcessStartInfo(program, arguments));
        string errors = process.StandardError.ReadToEnd();
        process.WaitForExit();
        if (process.ExitCode != 0)
            throw new InvalidOperationException($"{program} failed: {errors}");
    }
}
