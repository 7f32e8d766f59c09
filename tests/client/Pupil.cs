using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>A player who does what tutorials show, with the pointer: follows the hand, clicks what an arrow points at, and closes what opens by itself.</summary>
sealed class Pupil(TestApp app)
{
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

    /// <summary>The next thing that is asked for.</summary>
    public void Act()
    {
        if (ScreenController.Instance.Peek() is (GDPRScreen or LevelUpScreen) and { } screen && Lesson.Hands.Count + Lesson.Arrows.Count == 0 && !Lesson.WaitsForAnyTap)
        {
            var buttons = new List<Kit.BlockButton>();
            foreach (var button in screen.Object.AllBelow<Kit.BlockButton>())
                buttons.Add(button);
            app.Click(buttons[^1].Rect.ScreenAt(.5f, .5f));
        }
        else if (Lesson is { WaitsForAnyTap: true, Arrows: [] })
            app.Click(new Vector2(200, 300));
        else if (Lesson.Hands is [var hand, ..])
            app.Drag(8, [.. hand.Way]);
        else if (Lesson.Arrows is [{ Target: { } target }, ..])
            app.Click(TutorialTargets.GetArea(target).Center);
        else
            Waits();
    }

    /// <summary>What the player is at.</summary>
    public static string Describe() => $"{ScreenController.Instance.Peek()?.GetType().Name}, {Lesson.Targets.Count} targets, step {(TutorialSystem.currentStep == null ? "none" : TutorialSystem.currentStep.trackLabel)}";
}
