using System.Net.Sockets;

namespace Corvane.Client.Tests;

public sealed class StartFailureTests
{
    public static TheoryData<Func<Exception>, string, bool> Failures => new()
    {
        // The failure, the title and error code of the message, and whether the game then selects the server and the player's profile again.
        { () => new SharedLogicException(ErrorType.Maintenance), "Under maintenance", false },
        { () => new SharedLogicException(ErrorType.Assert), "Something went wrong", false },
        { () => new Connection.ServerNotSpecified(null, hasInternet: false), "Internet connection", true },
        { () => new BundleIOException(BundleErrorType.NoBundle, "gone"), "Part of the game is missing [0]", true },
        { () => new BundleIOException(BundleErrorType.NotEnoughSpace, "full"), "The disk is full", true },
        { () => new IOException("No space left on device", 28), "The disk is full", true },
        { () => new AggregateException(new UnauthorizedAccessException()), "Trouble with the disk", true },
        { () => new AggregateException(new FileInUseException(new IOException("locked"))), "Trouble with the disk", true },
        { () => new DowngradeException("newer"), "A farm from a newer version", true },
        { () => new SocketException(), "Something went wrong [1]", true },
        { () => new InvalidDataException("broken"), "Technical difficulties [3000]", true },
    };

    [Theory]
    [MemberData(nameof(Failures))]
    public void FailureIsExplainedAndTheGameRestarts(Func<Exception> fail, string words, bool resetsProfile)
    {
        using var game = new StartedGame();
        var failure = fail();
        var asked = new List<string>();
        // If the error comes from the server, the player first clicks the button for help. Then the message appears again.
        MobileNative.Script = (title, message) =>
        {
            asked.Add(title + (message.EndsWith(']') ? message[message.LastIndexOf(' ')..] : ""));
            return asked.Count == 1 && failure is SharedLogicException ? MobileNative.ButtonCode.No : MobileNative.ButtonCode.Ok;
        };
        var server = Connection.ServerVersion;
        AppVersion.App.SupportPage = "https://help.test";
        try
        {
            StartFailure.Explain(failure).Forget();
            Until(() => !Initialization.Initialized);
            Until(() => Initialization.Initialized);
        }
        finally
        {
            MobileNative.Script = null;
            AppVersion.App.SupportPage = "";
        }
        Assert.Equal(failure is SharedLogicException ? [words, words] : [words], asked);
        Assert.Equal(resetsProfile, server != Connection.ServerVersion);

        // Waits for a condition. If the failure is logged as an error, that interrupts App.Until, so the wait must start again.
        void Until(Func<bool> condition)
        {
            try
            {
                game.App.Until(condition);
            }
            catch (Engine.Testing.LoggedErrorException) when (failure is not SharedLogicException)
            {
                game.App.Until(condition);
            }
        }
    }

    /// <summary>If the file with the texts is damaged or locked, the error message must appear without these texts.</summary>
    [Theory]
    [InlineData(false, "The game is damaged")]
    [InlineData(true, "Trouble with the disk")]
    public void UnreadableGameIsReportedWithoutLoadedTexts(bool isLocked, string title)
    {
        using var stage = new Stage();
        string? read = null;
        MobileNative.Script = (title, _) =>
        {
            read = title;
            return MobileNative.ButtonCode.Ok;
        };
        try
        {
            var told = StartFailure.Explain(new AggregateException(new AssetException("texts", "unreadable", isLocked ? new FileInUseException(new IOException("locked")) : null)));
            stage.App.Await(told);
        }
        finally
        {
            MobileNative.Script = null;
        }
        Assert.Equal(title, read);
    }
}
