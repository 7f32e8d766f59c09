using System.Diagnostics;
using Corvane.Gui.Games;
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Plays the game with random clicks, drags and keys. Responses come late, hours pass, and the game restarts at any moment.</summary>
/// <remarks>Errors in the log end the game with an exception, like in all tests.</remarks>
sealed class RandomPlayer
{
    /// <summary>The number of actions after which the player returns to the farm.</summary>
    const int ActionsUntilReturn = 250;

    /// <summary>The number of attempts after which there is no way back to the farm.</summary>
    const int MostAttemptsToReturn = 200;

    readonly TestApp _app;
    readonly FrameClock _clock;
    readonly RandomTargets _targets = new();
    readonly Queue<string> _lastActions = new();

    /// <summary>What the player does, and how often compared to the other actions.</summary>
    readonly (int Weight, Action Act)[] _habits;

    EntityBehaviour? _lastEntity;
    ClientConnection? _connection;
    TestWire? _wire;

    public RandomPlayer(TestApp app, FrameClock clock)
    {
        (_app, _clock) = (app, clock);
        _habits =
        [
            (40, () => ClickControl()),
            (25, ClickEntity),
            (12, Drag),
            (6, PressEscape),
            (10, () => Wait(10)),
            (2, Sleep),
            (3, ClickBeforeResponses),
            (1, LoseConnection),
            (4, RestartAfterClick),
        ];
    }

    /// <summary>The last 100 actions, each with the time on the device's clock and the top screen at the beginning.</summary>
    public IEnumerable<string> LastActions => _lastActions;

    static UIScreen? Top => ScreenController.Instance.Peek();
    static NativeDialog? Question => App.Scenes.Persistent.Get<NativeDialog>();

    /// <summary>Whether the player can use the farm, and nothing is open or running.</summary>
    static bool IsHome => Initialization.Initialized
        && Question == null
        && Top is MainScreen { active: true, IsEditing: false }
        && !ScreenController.Instance.IsBusy
        && !TutorialSystem.active
        && Scenario.Active.Count == 0
        && WorldController.Instance is { IsAtHome: true, Locked: false, CurrentScene.WorldToolActive: false };

    public void Play(TimeSpan duration)
    {
        long start = Stopwatch.GetTimestamp();
        for (int i = 1; Stopwatch.GetElapsedTime(start) < duration; i++)
        {
            Act();
            Check();
            if (i % ActionsUntilReturn == 0)
                ReturnToFarm();
        }
    }

    void Act()
    {
        if (Question is { } question)
            Answer(question);
        else if (!Initialization.Initialized)
            _app.Advance(1);
        else if (TutorialSystem.active && Random.Shared.Next(3) > 0)
            FollowTutorial();
        else
        {
            int number = Random.Shared.Next(_habits.Sum(habit => habit.Weight));
            _habits.First(habit => (number -= habit.Weight) < 0).Act();
        }
        Wait(1);
    }

    static void Check()
    {
        Assert.False(Connection.Current is { HasRefused: true }, "A request was refused.");
        Assert.True(!Initialization.Initialized || ScreenController.Instance.HasInStack<MainScreen>(), "The HUD is missing.");
    }

    /// <summary>Closes everything until the farm can be used.</summary>
    void ReturnToFarm()
    {
        Note("returns to the farm");
        for (int i = 0; !IsHome; i++)
        {
            Assert.True(i < MostAttemptsToReturn, $"There is no way back to the farm: {TutorialPlayer.Describe()}. {App.Pointers.IgnoredPress}");
            if (Question is { } question)
                Answer(question);
            else if (TutorialSystem.active)
                FollowTutorial();
            // Escape would close this popup without leaving the race.
            else if (Top is not LeaveLevelPopup && (Random.Shared.Next(2) == 0 || Top is null or MainScreen))
                _app.Press(Key.Escape);
            else
                ClickControl(Top);
            _app.Advance(1);
            Check();
        }
    }

    // Actions

    void ClickControl(UIScreen? screen = null)
    {
        if (_targets.ChooseControl(screen) is { } control)
            Click(RandomTargets.NameOf(control), _app.Center(control.Rect));
    }

    void ClickEntity()
    {
        if (Top is not MainScreen || TutorialSystem.active || WorldController.Instance is not { Locked: false } world || _targets.ChooseEntity() is not { } entity)
            return;
        world.CameraController.SetCameraPosition(entity.Object.WorldPosition);
        _app.Frames();
        var point = world.WorldToScreenPos(entity.Object.WorldPosition);
        // The camera can't reach objects at the edge of the map.
        if (!RandomTargets.IsInWindow(point))
            return;
        Click(RandomTargets.NameOf(entity), point);
        _lastEntity = entity;
    }

    void Click(string name, Vector2 point)
    {
        Note($"clicks {name}");
        _app.Click(point);
    }

    /// <summary>Drags a control, such as the tile of a crop, over all visible objects that are like the last clicked one.</summary>
    void Drag()
    {
        if (_lastEntity.Alive() is not { Spawned: true } example || WorldController.Instance is not { } world || _targets.ChooseControl() is not { } control)
            return;
        string name = RandomTargets.NameOf(example);
        Vector2[] points = [.. RandomTargets.Entities.Where(entity => RandomTargets.NameOf(entity) == name)
            .Select(entity => world.WorldToScreenPos(entity.Object.WorldPosition)).Where(RandomTargets.IsInWindow)];
        Note($"drags {RandomTargets.NameOf(control)} over {points.Length} x {name}");
        _app.Drag(3, [_app.Center(control.Rect), .. points]);
    }

    void PressEscape()
    {
        Note("presses Escape");
        _app.Press(Key.Escape);
    }

    /// <summary>Answers a message box, mostly with the last button, which usually changes nothing.</summary>
    void Answer(NativeDialog question)
    {
        var button = question.Buttons[Random.Shared.Next(4) == 0 ? 0 : ^1];
        Click(RandomTargets.NameOf(button), _app.Center(button.Rect));
    }

    /// <summary>Does what the tutorial shows. If it shows nothing, clicks something that it allows.</summary>
    void FollowTutorial()
    {
        var tutorial = TutorialBehaviour.Instance;
        if (Scenario.Active.Count > 0)
            PressEscape();
        else if (tutorial.WaitsForAnyTap && Random.Shared.Next(2) == 0)
            Click("anywhere", App.Window.Size / 2);
        else if (tutorial.Hands is [var hand, ..] && hand.ScreenPath.ToArray() is { Length: > 0 } path)
        {
            Note($"follows the hand: {TutorialPlayer.Describe()}");
            _app.Drag(8, path);
        }
        else if (tutorial.Arrows is [{ Target: { } target }, ..])
            Click($"the arrow's target: {TutorialPlayer.Describe()}", TutorialTargets.GetArea(target).Center);
        else
            ClickControl();
    }

    /// <summary>Waits for a random time, which is usually much shorter than the maximum.</summary>
    /// <param name="most">The maximum, in seconds.</param>
    void Wait(float most) => _app.Advance(most * MathF.Pow(Random.Shared.NextSingle(), 2));

    /// <summary>Lets the computer sleep for up to a day.</summary>
    void Sleep()
    {
        var time = TimeSpan.FromDays(MathF.Pow(Random.Shared.NextSingle(), 3));
        Note($"lets the computer sleep for {time:hh\\:mm\\:ss}");
        _clock.Skip(time);
    }

    /// <summary>Clicks several times before the server's responses arrive.</summary>
    void ClickBeforeResponses()
    {
        if (FindWire() is not { } wire)
            return;
        Note("waits for late responses");
        wire.HoldsAnswers = true;
        for (int i = 0; i < 3; i++)
        {
            ClickControl();
            Wait(1);
        }
        Note("gets the responses");
        wire.HoldsAnswers = false;
    }

    void LoseConnection()
    {
        if (FindWire() is not { } wire)
            return;
        Note("loses the connection");
        // The requests that are lost with it can log errors.
        _app.ExpectErrors(() =>
        {
            _app.Await(wire.Cut());
            _app.Advance(1);
        });
    }

    /// <summary>Returns the wire of the current connection, or null if the player isn't logged in.</summary>
    TestWire? FindWire()
    {
        if (Connection.Current is not { CurrentState: GameConnection.State.Ready } connection)
            return null;
        if (_connection != connection)
            (_connection, _wire) = (connection, TestWire.AddTo(connection));
        return _wire;
    }

    /// <summary>Restarts the game while the last click may still be opening a screen.</summary>
    void RestartAfterClick()
    {
        ClickControl();
        Wait(1);
        Note("restarts the game");
        _app.Await(Initialization.RestartGame());
    }

    void Note(string action)
    {
        // Repeated actions count once. Otherwise, the report wouldn't show what a stuck player did before.
        if (_lastActions.LastOrDefault()?.EndsWith(action, StringComparison.Ordinal) == true)
            return;
        _lastActions.Enqueue($"{_clock.GetUtcNow():u} {Top?.GetType().Name}: {action}");
        if (_lastActions.Count > 100)
            _lastActions.Dequeue();
    }
}
