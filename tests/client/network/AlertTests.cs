namespace Corvane.Client.Tests;

/// <summary>Tests the message boxes that the game shows after an error.</summary>
public sealed class AlertTests : GameTests
{
    (string Title, string Message) _shown;

    /// <summary>
    /// The script stands in for the native message box. It records what would be shown and answers
    /// Ok at once, so that an alert can complete without a player.
    /// </summary>
    public AlertTests() => MobileNative.Script = (title, message) =>
    {
        _shown = (title, message);
        return MobileNative.ButtonCode.Ok;
    };

    public override void Dispose()
    {
        // The script is static and would otherwise remain for later tests.
        MobileNative.Script = null;
        base.Dispose();
    }

    [Fact]
    public void ErrorMessageHasTheTitleOfItsKindAndItsCode()
    {
        // The codes lie on both sides of each change of title: 1000 and 1001, 2000 and 2001, 3000
        // and 3001.
        AssertTitle(GlobalKeys.SystemErrorTitle, code: 1000);
        AssertTitle(GlobalKeys.DisconnectTitle, code: 1001);
        AssertTitle(GlobalKeys.DisconnectTitle, code: 2000);
        AssertTitle(GlobalKeys.TechnicalDifficultiesTitle, code: 2001);
        AssertTitle(GlobalKeys.TechnicalDifficultiesTitle, code: 3000);
        AssertTitle(GlobalKeys.SystemErrorTitle, code: 3001);
        App.Await(Alert.AlertWithFatalError(new InvalidOperationException("Lost")));
        // This exception has no code, so the message must have no bracket.
        Assert.DoesNotContain("[", _shown.Message);
    }

    void AssertTitle(Lkey title, int code)
    {
        App.Await(Alert.ShowAlertWithSupport(code));
        Assert.Equal(title.ToString(), _shown.Title);
        Assert.EndsWith($" [{code}]", _shown.Message);
    }
}
