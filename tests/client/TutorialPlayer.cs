using Corvane.Gui.Events;
using Corvane.Modules;
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Simulates a player who does what tutorials show: follows hands, clicks where arrows point, and closes automatic screens and scenarios.</summary>
sealed class TutorialPlayer(TestApp app)
{
    TutorialStep? _step;
    int _mistakes;

    /// <summary>Whether the first two clicks of each step go wrong: one uses the right mouse button, the other moves the pointer before the release.</summary>
    public bool MakesMistakes { get; init; }

    /// <summary>A callback that runs before each action, for example to take a screenshot. Null for none.</summary>
    public Action? BeforeAction { get; init; }

    /// <summary>A callback that runs when the tutorial asks for no action. By default it sleeps for half a second, so that the game's clock moves on.</summary>
    public Action OnIdle { get; init; } = () => Thread.Sleep(500);

    static TutorialBehaviour Behaviour => TutorialBehaviour.Instance;

    /// <summary>Does what the tutorials show until a condition is true.</summary>
    /// <param name="reached">The condition.</param>
    /// <param name="most">The number of actions after which the test fails.</param>
    public void PlayUntil(Func<bool> reached, int most = 80)
    {
        for (int i = 0; !reached(); i++)
        {
            Assert.True(i < most, $"Stuck at {Describe()}");
            app.Advance(1);
            if (reached())
                break;
            BeforeAction?.Invoke();
            Act();
        }
    }

    /// <summary>Plays a tutorial from its start to its end, with all other tutorials completed, and checks that the game has stored its completion.</summary>
    /// <param name="id">The tutorial to play.</param>
    /// <param name="begin">An action that makes the tutorial start.</param>
    public void PlayTutorial(TutorialId id, Action begin)
    {
        new FinishTutorials { except = id }.Run();
        begin();
        app.Until(() => TutorialSystem.IsTutorialActive(id));
        // A scenario can follow immediately. It isn't part of the tutorial, so this doesn't wait for its end.
        PlayUntil(() => !TutorialSystem.IsTutorialActive(id) && (!TutorialSystem.active || Scenario.Active.Count > 0));
        app.Until(() => !DropSystem.Active);
        Assert.Equal(TutorialState.Completed, Tutorial.InstanceReadonly.GetState(id));
    }

    /// <summary>Plays a running tutorial to its end. Unlike <see cref="PlayTutorial"/>, works for tutorials whose completion isn't stored.</summary>
    /// <param name="tutorial">The running tutorial.</param>
    public void PlayToEnd(Task tutorial)
    {
        Assert.True(TutorialSystem.active);
        PlayUntil(() => tutorial.IsCompleted);
        app.Await(tutorial);
        app.Advance(1);
    }

    /// <summary>Does the next thing that the tutorial asks for, and checks that its targets are visible.</summary>
    public void Act()
    {
        // Includes targets that are only highlighted and needn't be clicked.
        SceneObject[] targets = [.. Behaviour.Targets.Where(target => target.Alive() is { IsLive: true })];
        Assert.All(targets.Where(target => target.HasRect), target =>
            Assert.True(TutorialTargets.GetArea(target) is { Size: { X: > 10, Y: > 10 } }, $"{target.Name} is highlighted but not visible: {Describe()}"));
        CheckNotCovered([.. targets.Select(target => TutorialTargets.GetArea(target).Center)]);
        if (ScreenController.Instance.Peek() is (GDPRScreen or LevelUpScreen or AwardsScreen or SeasonPassAwardScreen) and { } screen
            && Behaviour.Hands.Count + Behaviour.Arrows.Count == 0
            && !Behaviour.WaitsForAnyTap)
        {
            var buttons = new List<Kit.BlockButton>();
            foreach (var button in screen.Object.AllBelow<Kit.BlockButton>())
                buttons.Add(button);
            app.Click(buttons[^1].Rect.ScreenAt(.5f, .5f));
        }
        else if (Scenario.Active.Count > 0)
            app.Press(Key.Escape);
        else if (ScreenController.Instance.Peek() is ArchitectureBureauAwardScreen && Behaviour is { WaitsForAnyTap: false, Arrows: [] })
            app.Click(new Vector2(320, 180));
        else if (Behaviour is { WaitsForAnyTap: true, Arrows: [] })
            app.Click(new Vector2(200, 300));
        else if (Behaviour.Hands is [var hand, ..] && hand.ScreenPath.ToArray() is { Length: > 0 } path)
        {
            CheckNotCovered(path);
            app.Drag(8, path);
        }
        else if (Behaviour.Arrows is [{ Target: { } target }, ..])
        {
            var position = TutorialTargets.GetArea(target).Center;
            CheckNotCovered(position);
            if (!MakeMistake(position))
                app.Click(position);
        }
        else
            OnIdle();
    }

    /// <summary>If <see cref="MakesMistakes"/> is true, clicks with the right mouse button. On the next call, makes a short drag instead.</summary>
    /// <returns>False if there is no mistake left to make in this step, so that the caller must click the target.</returns>
    bool MakeMistake(Vector2 position)
    {
        if (_step != TutorialSystem.currentStep)
            (_step, _mistakes) = (TutorialSystem.currentStep, 0);
        if (!MakesMistakes || _mistakes == 2)
            return false;
        if (_mistakes++ == 0)
        {
            app.Press(position, MouseButton.Right);
            app.Release(MouseButton.Right);
        }
        else
            app.Drag(2, position, position - new Vector2(24, 0));
        return true;
    }

    /// <summary>Checks that no text of the tutorial covers these screen positions.</summary>
    static void CheckNotCovered(params Vector2[] positions)
    {
        foreach (var skin in Behaviour.TextSkins)
            foreach (var part in skin.Object.AllBelow<UIComponent>())
                if (part is Kit.Bubble or Kit.TitleBoard && skin.Object.Get<CanvasGroup>()!.Alpha > 0 && TutorialTargets.GetArea(part.Object) is var area)
                    Assert.All(positions, position => Assert.False(
                        position.X > area.X && position.X < area.Right && position.Y > area.Y && position.Y < area.Top,
                        $"A text of the tutorial covers the position {position} in a window of {App.Window.Size}: {Describe()}"));
    }

    /// <summary>Describes the top screen and the running tutorial step, for failure messages.</summary>
    public static string Describe() =>
        $"{ScreenController.Instance.Peek()?.GetType().Name}, {Behaviour.Targets.Count} targets, step {(
            TutorialSystem.currentStep == null ? "none" : TutorialSystem.currentStep.trackLabel)}";
}
