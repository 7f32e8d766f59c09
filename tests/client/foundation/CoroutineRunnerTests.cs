/*
 * Runs small iterators on a CoroutineRunner and compares the steps that they write into a shared
 * list. Time passes only through calls of Update, so the test decides when each routine continues.
 */
using System.Collections;

namespace Corvane.Client.Tests;

public sealed class CoroutineRunnerTests
{
    readonly CoroutineRunner _runner = new();
    readonly List<string> _steps = [];

    [Fact]
    public void InnerRoutinesRunInOrderAndTheFinalizerLast()
    {
        // The first steps run inside StartCoroutine, before any "|". The first update ends the
        // inner routine and resumes the outer one, the second starts the finalizer, and the third
        // finishes the job.
        var job = _runner.StartCoroutine(Outer(), Say("end"));
        while (!job.finished)
        {
            _steps.Add("|");
            _runner.Update();
        }

        Assert.Equal("outer inner | outer again | end |", string.Join(' ', _steps));
    }

    [Fact]
    public void StoppedCoroutineRunsItsFinallyBlocks()
    {
        var job = _runner.StartCoroutine(Guarded());
        _runner.StopCoroutine(job);
        _runner.Update();

        Assert.Equal(["began", "left"], _steps);
        Assert.True(job.finished);
    }

    IEnumerator Outer()
    {
        _steps.Add("outer");
        yield return Say("inner");
        _steps.Add("outer again");
        yield return null;
    }

    IEnumerator Say(string what)
    {
        _steps.Add(what);
        yield return null;
    }

    IEnumerator Guarded()
    {
        try
        {
            _steps.Add("began");
            yield return null;
            // Stopping must not resume the routine here, but must still run the finally block.
            _steps.Add("never");
        }
        finally
        {
            _steps.Add("left");
        }
    }
}
