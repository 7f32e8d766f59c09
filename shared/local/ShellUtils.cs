using System.Diagnostics;
using System.Text;

namespace Corvane;

/// <summary>Runs external programs, such as build tools, and logs their output.</summary>
public static class ShellUtils
{
    /// <summary>The extensions that the name of a program can leave out. The empty one comes first, for names that are already complete.</summary>
    static readonly string[] Extensions = OperatingSystem.IsWindows() ? ["", ".exe", ".bat"] : ["", ".sh"];

    /// <summary>The folders that <see cref="FullPath"/> searches after the working folder. The second one is the current folder at the first use.</summary>
    static readonly string[] SearchFolders =
        [Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, "../../.bin/")), Directory.GetCurrentDirectory()];

    /// <summary>Returns the path of the program with this name. A path, or a name that isn't found, is returned unchanged.</summary>
    /// <param name="file">The name of the program, with or without its extension.</param>
    /// <param name="workFolder">The folder to search first. By default, the current one.</param>
    public static string FullPath(string file, string? workFolder = null)
    {
        bool isPath = file.Contains('/') || file.Contains('\\');
        if (isPath)
            return file;
        var candidates =
            from folder in SearchFolders.Prepend(workFolder ?? Directory.GetCurrentDirectory())
            from extension in Extensions
            select Path.GetFullPath(Path.Combine(folder, file + extension));
        return candidates.FirstOrDefault(File.Exists) ?? file;
    }

    /// <summary>Runs a program and waits until it ends. The program gets no input, so it must not ask for any.</summary>
    /// <param name="command">The path of the program, or its name, see <see cref="FullPath"/>.</param>
    /// <param name="arguments">The arguments. Each reaches the program unchanged, even if it contains spaces.</param>
    /// <param name="workFolder">The folder in which the program runs. By default, the current one.</param>
    /// <exception cref="InvalidOperationException">The program has ended with another exit code than 0.</exception>
    public static async Task Start(string command, IEnumerable<string> arguments, string? workFolder = null)
    {
        command = FullPath(command, workFolder);
        using var process = new Process { StartInfo = Describe(command, arguments, workFolder) };
        process.OutputDataReceived += (_, line) => Log(line.Data, Logger.Current.Log);
        process.ErrorDataReceived += (_, line) => Log(line.Data, Logger.Current.LogError);

        Logger.Current.Log($"Execute: {command} {string.Join(' ', process.StartInfo.ArgumentList)}");
        process.Start();
        process.BeginOutputReadLine();
        process.BeginErrorReadLine();
        // This also waits until all output has been read.
        await process.WaitForExitAsync();
        if (process.ExitCode != 0)
            throw new InvalidOperationException($"{command} FAILED: exitcode {process.ExitCode}");
        Logger.Current.Log($"{command} finished");
    }

    static ProcessStartInfo Describe(string command, IEnumerable<string> arguments, string? workFolder) => new(command, arguments)
    {
        WorkingDirectory = workFolder ?? "",
        CreateNoWindow = true,
        RedirectStandardInput = true,
        RedirectStandardOutput = true,
        RedirectStandardError = true,
        StandardOutputEncoding = Encoding.UTF8,
        StandardErrorEncoding = Encoding.UTF8,
    };

    /// <summary>Logs a line of output. Null at the end of the output.</summary>
    static void Log(string? line, Action<string> log)
    {
        if (!string.IsNullOrEmpty(line))
            log(line);
    }
}
