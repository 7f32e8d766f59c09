namespace Corvane.Client.Tests;

/// <summary>Tests the developers' console that shows the arrows of tutorials.</summary>
public sealed class TutorialArrowTests() : GameTests(new(frameTime: .1f))
{
    /// <summary>The arrow points at the feed mill. Each click moves it to another side of the mill.</summary>
    [Fact]
    public void ConsoleShowsAnArrowFromEachSide()
    {
        GameDebug.CreateDebugEnvironment();
        App.Frames();
        App.ClickPanel("Console");
        App.ClickPanel("Arrows");
        foreach (string side in (string[])["Pivot.center", "Pivot.middleTop", "Pivot.topLeft"])
        {
            App.Until(() => IsArrowAtTheMill && TutorialBehaviour.Instance.WaitsForAnyTap);
            App.Advance(1);
            Assert.Contains(side, TutorialBehaviour.Instance.Object.AllBelow<Label>().ToArray().Select(label => label.Text));
            App.Click(new Vector2(200, 300));
        }
        TutorialSystem.Skip();
        App.Until(() => !TutorialSystem.active);
    }

    static bool IsArrowAtTheMill => TutorialBehaviour.Instance.Arrows is [{ Target: { } target }] && target.Get<ManufactureEntityBehaviour>() != null;
}
