using System.Collections.Concurrent;
using System.Diagnostics;

namespace Corvane.Play;

/// <summary>Collects what a program writes: its log, and its answers to the questions of the test.</summary>
sealed class ProgramOutput
{
    /// <summary>The lines of the log. Locked during each access, because other threads add lines.</summary>
    readonly List<string> _log = [];

    readonly BlockingCollection<string> _answers = [];

    /// <summary>The index of the first line that <see cref="WaitFor"/> hasn't read yet.</summary>
    int _unread;

    /// <summary>The whole log, for the messages of failed tests.</summary>
    public string Log
    {
        get
        {
            lock (_log)
                return string.Join('\n', _log);
        }
    }

    /// <summary>Collects the output of a program that has just started, in addition to that of earlier ones.</summary>
    public void Follow(Process program)
    {
        program.OutputDataReceived += (_, line) => Add(line.Data);
        program.ErrorDataReceived += (_, line) => Add(line.Data);
        program.BeginOutputReadLine();
        program.BeginErrorReadLine();
    }

    /// <summary>Waits for the next answer, and returns it without its prefix. Returns null if there is none in this time.</summary>
    public string? TakeAnswer(TimeSpan timeout) => _answers.TryTake(out string? answer, timeout) ? answer : null;

    /// <summary>Waits until the program logs a line that contains the text. Lines that earlier calls have already read are ignored.</summary>
    /// <param name="text">The text to look for.</param>
    /// <param name="canWait">Asked several times per second. The method throws when the result is false.</param>
    /// <returns>The rest of the line, after the text.</returns>
    public string WaitFor(string text, Func<bool> canWait)
    {
        lock (_log)
            while (true)
            {
                while (_unread < _log.Count)
                {
                    string line = _log[_unread++];
                    int start = line.IndexOf(text, StringComparison.Ordinal);
                    if (start >= 0)
                        return line[(start + text.Length)..];
                }
                if (!canWait())
                    throw new TimeoutException($"The program hasn't logged '{text}'. Its output:\n{Log}");
                Monitor.Wait(_log, 100);
            }
    }

    /// <summary>Adds a line of the output, or null at its end.</summary>
    void Add(string? line)
    {
        if (line == null)
            return;
        if (line.StartsWith(StartupHook.Answer, StringComparison.Ordinal))
        {
            _answers.Add(line[StartupHook.Answer.Length..]);
            return;
        }
        lock (_log)
        {
            _log.Add(line);
            Monitor.PulseAll(_log);
        }
    }
}
