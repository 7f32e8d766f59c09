using System.Net.Sockets;
using Corvane.Gui;
using Corvane.Gui.Network;
using Corvane.Network;
using Corvane.Services;

namespace Corvane.Shell;

/// <summary>Tells the player why the game couldn't start. Then restarts the game, unless that can't help.</summary>
static class StartFailure
{
    static readonly Lkey OpenTitle = "The game is open already";
    static readonly Lkey OpenMessage = "Close its other window first, then try again.";

    public static Task Explain(Exception failure) => failure switch
    {
        // The order matters, because several of these can apply to a failure and its causes.
        _ when IsOpenAlready(failure) => OfferTryAgain(failure, OpenTitle, OpenMessage),
        // Without a language, only the built-in texts of DamagedGame can be shown.
        _ when Locale.current == null || DamagedGame.Is(failure) => DamagedGame.Explain(failure),
        _ when StorageFailure.Is(failure) => TellOfStorage(failure),
        SharedLogicException { errorType: ErrorType.UpdateRequired } => TellOfUpdate(failure),
        SharedLogicException { errorType: ErrorType.Maintenance } => OfferTryAgain(failure, GlobalKeys.MaintenanceTitle, GlobalKeys.MaintenanceMessage),
        SharedLogicException => OfferTryAgain(failure, GlobalKeys.SystemErrorTitle, GlobalKeys.SystemErrorMessage),
        BundleIOException error => TellOfBundle(error),
        _ => TellOfClient(failure),
    };

    static bool IsOpenAlready(Exception? failure) => failure is FolderInUseException || failure?.InnerException is { } cause && IsOpenAlready(cause);

    /// <summary>Tells the player that this version is no longer supported. The message can't be closed.</summary>
    static Task TellOfUpdate(Exception failure)
    {
        FirebaseWrapper.Exception(failure);
        return ScreenController.Instance.ShowForceUpdatePopup();
    }

    /// <summary>Shows a message with a button that restarts the game. If the player contacts the support, the message appears again afterwards.</summary>
    static Task OfferTryAgain(Exception failure, LString title, LString message)
    {
        FirebaseWrapper.Exception(failure);
        return Alert.AlertWithSupportUntil(title, message, answer => answer == Alert.Help, GlobalKeys.Tryagain, TryAgain, failure);
    }

    static async Task TellOfBundle(BundleIOException failure)
    {
        Log.Exception(failure);
        AnalyticsEvent.Error(failure.Type.ToString()).ClientTrack();
        await Alert.AlertWithSupport(
            GlobalKeys.BundleErrorTitle, GlobalKeys.BundleErrorMessage, GlobalKeys.Restart, errorCode: (int)failure.Type, exception: failure);
        Initialization.RestartGame(resetProfile: true).Forget();
    }

    static async Task TellOfStorage(Exception failure)
    {
        FirebaseWrapper.Exception(failure);
        await StorageFailure.Explain(failure);
        Initialization.RestartGame(resetProfile: true).Forget();
    }

    static async Task TellOfClient(Exception failure)
    {
        FirebaseWrapper.Exception(failure);
        Log.Exception(failure);
        await Connection.Disconnect(resetProfile: true);
        var error = failure is SocketException ? ErrorType.Disconnected : ErrorType.UnknownException;
        AnalyticsEvent.Error(error, failure).ClientTrack();
        if (failure is Connection.ServerNotSpecified)
            await Alert.AlertWithSupport(GlobalKeys.DisconnectTitle, GlobalKeys.DisconnectMessage, GlobalKeys.Tryagain, TryAgain, exception: failure);
        else
        {
            await Alert.ShowAlertWithSupport((int)error, failure);
            Initialization.RestartGame(resetProfile: true).Forget();
        }
    }

    /// <summary>Restarts the game, usually on the same server. Doesn't await the restart, because it completes only in the next run.</summary>
    static void TryAgain() => Initialization.RestartGame().Forget();
}
