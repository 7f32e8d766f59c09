using Corvane.Gui.Network;
using ButtonCode = Corvane.MobileNative.ButtonCode;

namespace Corvane.Network;

/// <summary>Tells the player why the game can't read or save the farm, and what to do about it.</summary>
static class StorageFailure
{
    const int LinuxDiskFull = 28, LinuxQuotaReached = 122, WindowsDiskFull = unchecked((int)0x80070070);

    static readonly Lkey FullTitle = "The disk is full";
    static readonly Lkey FullMessage =
        "There is no room left for the game's files, so your farm can't be saved. Please make some room on the disk, then try again.";
    static readonly Lkey NewerTitle = "A farm from a newer version";
    static readonly Lkey NewerMessage = "This farm was last played with a newer version of the game. Please carry on in that one. Nothing was changed here.";
    static readonly Lkey LostTitle = "Your farm can't be read";
    static readonly Lkey LostMessage =
        "The saved farm and its copy are damaged or missing. If you keep a copy of your own, put it back and try again. Or begin a new farm: what is left of the old one stays on the disk.";
    static readonly Lkey NewFarm = "New farm";
    static readonly Lkey DiskTitle = "Trouble with the disk";
    static readonly Lkey DiskMessage = "The game can't read or write its files. Please check that the disk works and that you may write to it, then try again.";

    /// <summary>Returns whether a failure concerns the game's files, so that <see cref="Explain"/> can describe it.</summary>
    public static bool Is(Exception? failure) => Find(failure) != null;

    /// <summary>Shows the message for a failure. Completes when the game should restart.</summary>
    public static async Task Explain(Exception failure)
    {
        Log.Warning($"The farm can't be read or saved: {failure.Message}");
        if (Find(failure) is ProfileLostException lost)
        {
            await OfferNewFarm(lost);
            return;
        }
        var (title, message) = Find(failure) switch
        {
            DowngradeException => (NewerTitle, NewerMessage),
            // Find returns a BundleIOException only if the disk is full.
            BundleIOException or IOException { HResult: LinuxDiskFull or LinuxQuotaReached or WindowsDiskFull } => (FullTitle, FullMessage),
            _ => (DiskTitle, DiskMessage),
        };
        await Alert.AlertWithSupportUntil(title, message, answer => answer == Alert.Help, GlobalKeys.Tryagain, exception: failure);
    }

    /// <summary>Lets the player choose between another attempt to read the farm, and a new farm. A new one moves the files of the old one away.</summary>
    static async Task OfferNewFarm(ProfileLostException lost)
    {
        var question = new CallbackAwaitable<ButtonCode>();
        MobileNative.Confirm(LostTitle.ToString(), LostMessage.ToString(), GlobalKeys.Tryagain.ToString(), NewFarm.ToString(), question.Callback);
        var answer = await question;
        bool wantsNewFarm = answer == ButtonCode.No;
        if (!wantsNewFarm)
            return;
        string folder = LocalServerControllerBinding.SetProfileAside(lost.PlayerId);
        Log.Warning($"The player starts a new farm. The files of the old one are in {folder}");
    }

    /// <summary>Returns the failure or the one of its causes that concerns the game's files, or null if there is none.</summary>
    static Exception? Find(Exception? failure) => failure switch
    {
        BundleIOException { Type: BundleErrorType.NotEnoughSpace } => failure,
        // These failures have nothing to do with the disk, or have a message of their own.
        null or BundleIOException or FolderInUseException => null,
        ProfileLostException or DowngradeException or UnauthorizedAccessException => failure,
        IOException when failure.InnerException is not System.Net.Sockets.SocketException => failure,
        _ => Find(failure.InnerException),
    };
}
