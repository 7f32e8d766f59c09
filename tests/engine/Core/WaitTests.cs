/*
 * Checks how waits, tasks and routines advance with the frames of a TestApp. Nothing moves until a
 * test calls Frames or Await, so a test can look at the state between two frames. An error logged
 * during a frame comes out of that call as a LoggedErrorException, which is how tests notice
 * logged failures or prove that there were none. Dispose ends the app after each test.
 */
using System.Runtime.CompilerServices;
using Engine.Testing;

namespace Engine.Tests;

public sealed class WaitTests : IDisposable
{
    /// <summary>
    /// A fixed frame time makes the frame counts exact: a wait of .25 seconds is still open after
    /// two frames (.2) and ends in the third (.3).
    /// </summary>
    readonly TestApp _app = TestApp.Start(new() { Draws = false, FrameTime = .1f });

    public void Dispose() => _app.Dispose();

    public static TheoryData<string, int> Frames => new()
    {
        { "next", 1 }, { "zero", 1 }, { "past", 1 }, { "end", 1 }, { "true", 1 }, { "seconds", 3 }, { "real", 3 },
    };

    [Theory]
    [MemberData(nameof(Frames))]
    public void WaitsEndAfterTheExpectedNumberOfFrames(string wait, int frames)
    {
        var task = Run(wait switch
        {
            "next" => Wait.NextFrame,
            "zero" => Wait.Seconds(0),
            "past" => Wait.Seconds(-1),
            "end" => Wait.EndOfFrame,
            "true" => Wait.Until(() => true),
            "seconds" => Wait.Seconds(.25f),
            _ => Wait.RealSeconds(.25f),
        });
        // Even a wait of zero or negative length, or one whose condition already holds, must not
        // complete before a frame has passed.
        Assert.False(task.IsCompleted);
        // For a wait of one frame this runs no frames. For one of three it runs two, and the wait
        // must still be open.
        _app.Frames(frames - 1);
        Assert.False(task.IsCompleted);
        _app.Frames();
        Assert.True(task.IsCompletedSuccessfully);

        static async Task Run(Wait wait) => await wait;
    }

    [Fact]
    public void EachWaitForTheNextFrameTakesOneFrame()
    {
        int steps = 0;
        // Count runs up to its first await right here, so steps is still 0 when the frames begin.
        Count().Forget();
        _app.Frames(5);
        Assert.Equal(5, steps);

        async Task Count()
        {
            while (true)
            {
                await Wait.NextFrame;
                steps++;
            }
        }
    }

    [Fact]
    public void StoppedClockStopsOnlyScaledWaits()
    {
        App.Clock.Scale = 0;
        var scaled = Wait.Seconds(.1f).AsTask();
        // One real second is ten frames, ten times the length of the scaled wait, which would be
        // long over if it ignored the scale.
        _app.Await(Wait.RealSeconds(1).AsTask());
        Assert.False(scaled.IsCompleted);
        App.Clock.Scale = 1;
        _app.Await(scaled);
    }

    [Fact]
    public void ExceptionInAWaitConditionReachesTheCaller()
    {
        bool asked = false;
        // The first call sets asked and returns false, because the assignment yields true and is
        // negated. The second call throws, so the exception comes from a repeated check and not
        // from the first one.
        var task = Wait.Until(() => asked ? throw new InvalidDataException() : !(asked = true)).AsTask();
        Assert.Throws<InvalidDataException>(() => _app.Await(task));
    }

    [Fact]
    public void ACancelledWaitThrows()
    {
        using var cancel = new CancellationTokenSource();
        var task = Wait.Seconds(10).AsTask(cancel.Token);
        // A frame passes first, so that the wait is already under way when it is cancelled.
        _app.Frames();
        cancel.Cancel();
        Assert.ThrowsAny<OperationCanceledException>(() => _app.Await(task));
    }

    [Fact]
    public void CodeAfterABackgroundTaskRunsOnTheMainThread()
    {
        bool main = false;
        _app.Await(Work());
        Assert.True(main);

        async Task Work()
        {
            // App.Clock must throw on a background thread, which proves that the work really left
            // the main thread. If it didn't throw, the failed assertion would pass through the
            // await to the test.
            await Task.Run(() => Assert.Throws<InvalidOperationException>(() => App.Clock));
            main = App.IsMainThread;
        }
    }

    /// <summary>No code awaits a forgotten task, so its failure must be logged. That includes timeouts, which .NET reports like cancelled tasks.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void FailureOfAForgottenTaskIsLogged(bool isTimeout)
    {
        Fail().Forget();
        var failure = Assert.Throws<LoggedErrorException>(() => _app.Frames(2));
        Assert.Contains("lost", failure.Message);

        async Task Fail()
        {
            await Wait.NextFrame;
            throw isTimeout ? new TaskCanceledException("lost", new TimeoutException()) : new InvalidDataException("lost");
        }
    }

    /// <summary>After a restart of the game, old tasks may fail because their objects were destroyed, which doesn't count as an error.</summary>
    [Fact]
    public void FailureOfATaskFromBeforeARestartIsNoError()
    {
        Fail().Forget();
        // The task was forgotten under the previous run, so replacing the run marks it as old. If
        // its failure were logged all the same, Frames would throw.
        Engine.TaskExtensions.CurrentRun = new();
        _app.Frames(2);

        static async Task Fail()
        {
            await Wait.NextFrame;
            throw new InvalidDataException("gone");
        }
    }

    [Fact]
    public void RoutineEndsAndCleansUpWhenItsComponentIsDisabled()
    {
        var owner = App.Scenes.Persistent.Add(new Panel());
        var calls = new List<string>();
        var routine = owner.StartRoutine(Steps());
        // StartRoutine runs the routine up to its first yield at once, before any frame.
        Assert.Equal(["begins"], calls);
        _app.Frames(2);
        Assert.Equal(["begins", "goes on", "goes on"], calls);
        // Disabling the component disposes the routine immediately, which runs its finally block
        // without another frame.
        owner.Enabled = false;
        Assert.False(routine.IsRunning);
        Assert.Equal("cleans up", calls[^1]);
        _app.Frames(2);
        // The four entries are one "begins", two "goes on" and one "cleans up". A fifth would mean
        // that the routine still runs.
        Assert.Equal(4, calls.Count);

        IEnumerator<Wait> Steps()
        {
            try
            {
                calls.Add("begins");
                while (true)
                {
                    yield return Wait.NextFrame;
                    calls.Add("goes on");
                }
            }
            finally
            {
                calls.Add("cleans up");
            }
        }
    }

    /// <summary>The routine ends because its component is destroyed during a wait. The wait must not keep the component in memory.</summary>
    [Fact]
    public void EndedRoutineDoesNotKeepItsComponentInMemory()
    {
        var gone = Begin();
        _app.Frames(2);
        // Objects with finalizers survive the first collection. The second one frees them and
        // whatever they referenced.
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        Assert.False(gone.IsAlive);

        // If this were inlined, its local variable could keep the component alive in the frame of
        // the test.
        [MethodImpl(MethodImplOptions.NoInlining)]
        static WeakReference Begin()
        {
            var owner = App.Scenes.Persistent.Add(new Panel());
            owner.StartRoutine(Sleep(owner));
            owner.DestroyObject();
            return new(owner);
        }

        static IEnumerator<Wait> Sleep(Panel owner)
        {
            yield return Wait.Seconds(1000);
            // Using the owner after the yield makes the enumerator hold a reference to it, so a
            // pending wait that held the enumerator would also hold the component.
            owner.DestroyObject();
        }
    }
}
