/*
 * Checks in which order an EventManager calls its handlers, and what late handlers and waiting
 * tasks receive. The handlers write what they hear into a shared list, which the tests compare
 * with the expected order. Events are told apart by their type, here Rang.
 */
using Engine.Testing;

namespace Corvane.Client.Tests;

public sealed class EventManagerTests
{
    readonly EventManager _events = new();
    readonly List<string> _heard = [];

    record struct Rang(string Who) : EventManager.IEvent;

    [Fact]
    public void HandlersRunInOrderAndChangesCountFromTheNextEvent()
    {
        void First(Rang bell) => _heard.Add("first");
        void Second(Rang bell)
        {
            _heard.Add("second");
            // Changes the handlers during a dispatch. The running event still reaches First but
            // not Third, and the next one reaches First and Third.
            _events.RemoveHandler<Rang>(Second);
            _events.AddHandler<Rang>(Third);
        }
        void Third(Rang bell) => _heard.Add("third");
        _events.AddHandler<Rang>(First);
        _events.AddHandler<Rang>(Second);
        // Moves First behind Second instead of adding it twice, so "second" is heard first.
        _events.AddHandler<Rang>(First, ensureOnce: true);

        _events.Dispatch(new Rang());
        _events.Dispatch(new Rang());

        Assert.Equal(["second", "first", "first", "third"], _heard);
    }

    [Fact]
    public async Task EventDispatchedOnceReachesLaterHandlers()
    {
        _events.DispatchOnce(new Rang("Ada"));
        // Ignored, because a Rang has already been dispatched once. Its different content doesn't
        // matter.
        _events.DispatchOnce(new Rang("Ben"));
        _events.AddHandler<Rang>(bell => _heard.Add(bell.Who));

        Assert.Equal(["Ada"], _heard);
        Assert.Equal("Ada", (await _events.Wait<Rang>()).Who);
    }

    /// <summary>Code that waits for events in a loop must not get the same event twice.</summary>
    [Fact]
    public void EachWaitGetsANewEvent()
    {
        using var app = TestApp.Start(new() { Draws = false });
        async Task Listen()
        {
            for (int i = 0; i < 3; i++)
                _heard.Add((await _events.Wait<Rang>()).Who);
        }
        // Runs up to the first await, so a wait exists before the first dispatch.
        var listening = Listen();

        foreach (string who in (string[])["Ada", "Ben", "Cleo"])
        {
            _events.Dispatch(new Rang(who));
            // Lets the listener resume and wait again before the next event is dispatched.
            app.Frames();
        }

        Assert.Equal(["Ada", "Ben", "Cleo"], _heard);
        Assert.True(listening.IsCompleted);
    }

    [Fact]
    public void ClearingEndsWaitsWithAnError()
    {
        var wait = _events.Wait<Rang>();

        _events.Clear();

        // The task wraps the error in an AggregateException, so the message is in the inner
        // exception.
        Assert.Equal("Event Rang was cancelled", wait.Exception?.InnerException?.Message);
    }
}
