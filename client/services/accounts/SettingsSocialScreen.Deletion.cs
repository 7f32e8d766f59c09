using Corvane.Services;

namespace Corvane.Gui.Services;

// Lets players delete their account. This isn't offered at present, because players ask the support instead. To offer it, show the button.
public sealed partial class SettingsSocialScreen
{
    static readonly Lkey DeleteAccount = "Delete account";
    static readonly Lkey<LString> RemoveAccountText = "Please delete my game account. Player ID: [0]";
    static readonly Lkey RemoveAccountBewareText = "Your town and everything you've bought will be gone. Nobody can bring them back.";
    static readonly Lkey RemoveAccountConfirmText = "Delete the account for good?";
    static readonly Lkey RemoveAccountDeleteButton = "Delete";

    /// <summary>The steps before an account is deleted. Analytics depend on the names, and on the numbers, which they count from 1.</summary>
    public enum DeleteStep
    {
        PressDeleteButton = 0,
        ViewConfirmationWindow = 1,
        ButtonConfirmationWindow = 2,
        ViewInfoWindow = 3,
        ButtonInfoWindow = 4,
        HelpshiftWindow = 5,
    }

    /// <summary>The player's answers before an account is deleted. Analytics depend on the names.</summary>
    public enum DeleteResult
    {
        none = 0,
        delete = 1,
        cancel = 2,
    }

    /// <summary>Asks the player twice whether to delete the account, then opens a message to the support that requests this.</summary>
    public async Task RemoveAccount()
    {
        Track(DeleteStep.PressDeleteButton);
        bool isSure = await Ask(RemoveAccountBewareText, DeleteStep.ViewConfirmationWindow, DeleteStep.ButtonConfirmationWindow)
            && await Ask(RemoveAccountConfirmText, DeleteStep.ViewInfoWindow, DeleteStep.ButtonInfoWindow);
        if (!isSure)
            return;
        string message = RemoveAccountText[(LString)Status.InstanceReadonly.ShortId].ToString();
        HelpshiftSupport.CreateNewTicket(message, tags: ["cv: req: delete data (auto)"]).Forget();
        Track(DeleteStep.HelpshiftWindow);
        Close();
    }

    /// <summary>Creates the button for <see cref="RemoveAccount"/>, which is hidden.</summary>
    BlockButton CreateDeleteAccountButton() =>
        new BlockButton(Tone.Berry, radius: 24) { Object = { Active = false }, Clicked = () => RemoveAccount().Forget() }.Localized(DeleteAccount);

    /// <summary>Asks a question about the deletion.</summary>
    /// <param name="shown">The step to report when the question appears.</param>
    /// <param name="answered">The step to report with the player's answer.</param>
    /// <returns>Whether the player still wants to delete the account.</returns>
    static async Task<bool> Ask(Lkey question, DeleteStep shown, DeleteStep answered)
    {
        // The green OK button keeps the account, and so does the close button.
        const MessageBoxPopup.ButtonIds keep = MessageBoxPopup.ButtonIds.Ok, delete = MessageBoxPopup.ButtonIds.Cancel;
        var answer = MessageBoxPopup.Ask(new(question)
        {
            mode = MessageBoxPopup.Mode.YesNo,
            okText = GlobalKeys.No,
            cancelText = RemoveAccountDeleteButton,
            dismissed = keep,
        });
        Track(shown);
        bool isSure = await answer == delete;
        Track(answered, isSure ? DeleteResult.delete : DeleteResult.cancel);
        return isSure;
    }

    static void Track(DeleteStep step, DeleteResult result = DeleteResult.none) =>
        new Status.DeleteAccountStat { step = step.ToString(), result = result.ToString(), id = (int)step + 1 }.Run();
}
