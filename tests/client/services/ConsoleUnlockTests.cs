namespace Corvane.Client.Tests;

/// <summary>A build without the console, on a device in a developer's hands.</summary>
public sealed class ConsoleUnlockTests() : GameTests(new(prepare: Prepare) { Ending = () => (AppVersion.App.CheatPass, AppVersion.App.IsCheats) = ("", false) })
{
    /// <summary>No word at all is the word here.</summary>
    const string DigestOfNothing = "d41d8cd98f00b204e9800998ecf8427e";

    [Fact]
    public void FingersInBothCornersAndAWordOpenTheConsole()
    {
        App.Touch(1, new(40, 690));
        App.Touch(2, new(1240, 690));
        App.Advance(12);
        Assert.Equal(["OK"], App.PanelButtons);
        App.Lift(1);
        App.Lift(2);
        App.ClickPanel("OK");
        App.Advance(.5f);
        App.ClickPanel("Console");
        App.ClickPanel("Collapse");
    }

    /// <summary>The last start has seen the fingers, too.</summary>
    static void Prepare()
    {
        AppVersion.App.CheatPass = DigestOfNothing;
        Engine.App.Platform.Settings.Set("mode", 1);
    }
}
