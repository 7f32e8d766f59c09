using System.Diagnostics;
using System.Text;

namespace Corvane;

/// <summary>Runs external programs, such as build tools, and logs their output.</summary>
public static class ShellUtils
{
    static readonly string[] Extensions = OperatingSystem.IsWindows() ? ["", ".exe", ".bat"] : ["", ".sh"];

    /// <summary>The folders that <see cref="FullPath"/> searches after the working folder, starting with the last one.</summary>
    static readonly OrderedHashSet<string> SearchFolders =
    [
        Directory.GetCurrentDirectory(),
        Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, "../../.bin/")),
    ];

    /// <summary>Returns the path of the program with this name. A path, or a name that isn't found, is returned unchanged.</summary>
    public static string FullPath(string file, string? workFolder = null)
    {
        if (file.Contains('/') || file.Contains('\\'))
            return file;

        List<string> folders;
        lock (SearchFolders)
            folders = [workFolder ?? Directory.GetCurrentDirectory(), .. SearchFolders.Reverse()];
        var candidates = from folder in folders
                         from extension in Extensions
                         select Path.GetFullPath(Path.Combine(folder, file + extension));
        return candidates.FirstOrDefault(File.Exists) ?? file;
    }

    /// <summary>Runs a program and waits until it ends. Throws if the program reports an error.</summary>
    public static async Task Start(string command, IEnumerable<string> arguments, string? workFolder = null)
    {
        command = FullPath(command, workFolder);
        using var process = new Process { StartInfo = new(command, arguments) };
        process.StartInfo.WorkingDirectory = workFolder ?? "";
        process.StartInfo.CreateNoWindow = true;
        process.StartInfo.RedirectStandardInput = true;
        process.StartInfo.RedirectStandardOutput = true;
        process.StartInfo.RedirectStandardError = true;
        process.StartInfo.StandardOutputEncoding = Encoding.UTF8;
        process.StartInfo.StandardErrorEncoding = Encoding.UTF8;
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

    static void Log(string? line, Action<string> log)
    {
        if (!string.IsNullOrEmpty(line))
            log(line);
    }
}
