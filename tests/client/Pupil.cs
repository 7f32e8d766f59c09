using Corvane.Gui.Events;
using Corvane.Modules;
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>A player who does what tutorials show, with the pointer: follows the hand, clicks what an arrow points at, and closes what opens or plays by itself.</summary>
sealed class Pupil(TestApp app)
{
    TutorialStep? _step;
    int _fumbles;

    /// <summary>The first clicks of each step go wrong: one is made with the other button, and in the next the hand slips.</summary>
    public bool Fumbles { get; init; }

    /// <summary>Called before each thing that is done.</summary>
    public Action? Looks { get; init; }

    /// <summary>Nothing can be done. Buildings take as long as the server's clock says.</summary>
    public Action Waits { get; init; } = () => Thread.Sleep(500);

    static TutorialBehaviour Lesson => TutorialBehaviour.Instance;

    /// <summary>Goes on until that is reached.</summary>
    public void PlayUntil(Func<bool> reached, int most = 80)
    {
        for (int i = 0; !reached(); i++)
        {
            Assert.True(i < most, $"Stuck at {Describe()}");
            app.Advance(1);
            if (reached())
                break;
            Looks?.Invoke();
            Act();
        }
    }

    /// <summary>Goes through a tutorial that nobody else gets in the way of, to its end.</summary>
    /// <param name="id">The only one that isn't known yet.</param>
    /// <param name="begin">What leads to it.</param>
    public void Learn(TutorialId id, Action begin)
    {
        new FinishTutorials { except = id }.Run();
        begin();
        app.Until(() => TutorialSystem.IsTutorialActive(id));
        // A scene that follows at once isn't a part of it.
        PlayUntil(() => !TutorialSystem.IsTutorialActive(id) && (!TutorialSystem.active || Scenario.Active.Count > 0));
        app.Until(() => !DropSystem.Active);
        Assert.Equal(TutorialState.Completed, Tutorial.InstanceReadonly.GetState(id));
    }

    /// <summary>Goes along with one that nobody remembers.</summary>
    public void Follow(Task lesson)
    {
        Assert.True(TutorialSystem.active);
        PlayUntil(() => lesson.IsCompleted);
        app.Await(lesson);
        app.Advance(1);
    }

    /// <summary>The next thing that is asked for.</summary>
    public void Act()
    {
        // Also what is only mentioned.
        SceneObject[] targets = [.. Lesson.Targets.Where(target => target.Alive() is { IsLive: true })];
        Assert.All(targets.Where(target => target.HasRect), target => Assert.True(TutorialTargets.GetArea(target) is { Size: { X: > 10, Y: > 10 } }, $"Light on nothing at {Describe()}: {target.Name}"));
        CheckSeen([.. targets.Select(target => TutorialTargets.GetArea(target).Center)]);
        if (ScreenController.Instance.Peek() is (GDPRScreen or LevelUpScreen or AwardsScreen or SeasonPassAwardScreen) and { } screen && Lesson.Hands.Count + Lesson.Arrows.Count == 0 && !Lesson.WaitsForAnyTap)
        {
            var buttons = new List<Kit.BlockButton>();
            foreach (var button in screen.Object.AllBelow<Kit.BlockButton>())
                buttons.Add(button);
            app.Click(buttons[^1].Rect.ScreenAt(.5f, .5f));
        }
        else if (Scenario.Active.Count > 0)
            app.Press(Key.Escape);
        else if (ScreenController.Instance.Peek() is ArchitectureBureauAwardScreen && Lesson is { WaitsForAnyTap: false, Arrows: [] })
            app.Click(new Vector2(320, 180));
        else if (Lesson is { WaitsForAnyTap: true, Arrows: [] })
            app.Click(new Vector2(200, 300));
        else if (Lesson.Hands is [var hand, ..] && hand.ScreenPath.ToArray() is { Length: > 0 } way)
        {
            CheckSeen(way);
            app.Drag(8, way);
        }
        else if (Lesson.Arrows is [{ Target: { } target }, ..])
        {
            var place = TutorialTargets.GetArea(target).Center;
            CheckSeen(place);
            if (!Fumble(place))
                app.Click(place);
        }
        else
            Waits();
    }

    /// <returns>False when the hand is sure by now.</returns>
    bool Fumble(Vector2 place)
    {
        if (_step != TutorialSystem.currentStep)
            (_step, _fumbles) = (TutorialSystem.currentStep, 0);
        if (!Fumbles || _fumbles == 2)
            return false;
        if (_fumbles++ == 0)
        {
            app.Press(place, MouseButton.Right);
            app.Release(MouseButton.Right);
        }
        else
            app.Drag(2, place, place - new Vector2(24, 0));
        return true;
    }

    /// <summary>Nobody's words lie over it.</summary>
    static void CheckSeen(params Vector2[] places)
    {
        foreach (var skin in Lesson.TextSkins)
            foreach (var part in skin.Object.AllBelow<UIComponent>())
                if (part is Kit.Bubble or Kit.TitleBoard && skin.Object.Get<CanvasGroup>()!.Alpha > 0 && TutorialTargets.GetArea(part.Object) is var area)
                    Assert.All(places, place => Assert.False(place.X > area.X && place.X < area.Right && place.Y > area.Y && place.Y < area.Top, $"Hidden at {Describe()}, {App.Window.Size}"));
    }

    /// <summary>What the player is at.</summary>
    public static string Describe() => $"{ScreenController.Instance.Peek()?.GetType().Name}, {Lesson.Targets.Count} targets, step {(TutorialSystem.currentStep == null ? "none" : TutorialSystem.currentStep.trackLabel)}";
}
