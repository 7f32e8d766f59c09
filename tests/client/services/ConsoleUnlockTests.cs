namespace Corvane.Client.Tests;

/// <summary>Tests the hidden gesture with which developers open the console in a build that doesn't show it.</summary>
public sealed class ConsoleUnlockTests() : GameTests(new(prepare: Prepare) { Ending = () => (AppVersion.App.CheatPass, AppVersion.App.IsCheats) = ("", false) })
{
    /// <summary>The MD5 hash of an empty text. The password is empty in this test.</summary>
    const string DigestOfNothing = "d41d8cd98f00b204e9800998ecf8427e";

    [Fact]
    public void FingersInBothCornersAndAPasswordOpenTheConsole()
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

    /// <summary>Sets the password, and stores that the gesture for the console was made at the previous start, since it must be made at two in a row.</summary>
    static void Prepare()
    {
        AppVersion.App.CheatPass = DigestOfNothing;
        Engine.App.Platform.Settings.Set("mode", 1);
    }
}
