using Corvane.Services;

namespace Corvane.Gui.Services;

// Lets players delete their account: asks twice, and then opens a message to the support that requests this.
public sealed partial class SettingsSocialScreen
{
    /// <summary>Whether the screen shows the button that deletes the account. While it doesn't, players write to the support themselves.</summary>
    const bool CanDeleteAccount = false;

    static readonly Lkey DeleteAccount = "Delete account";
    static readonly Lkey<LString> RemoveAccountText = "Please delete my game account. Player ID: [0]";
    static readonly Lkey RemoveAccountBewareText = "Your town and everything you've bought will be gone. Nobody can bring them back.";
    static readonly Lkey RemoveAccountConfirmText = "Delete the account for good?";
    static readonly Lkey RemoveAccountDeleteButton = "Delete";

    /// <summary>The steps to report. "ConfirmationWindow" is the first question, "InfoWindow" the second. Analytics depend on names and order.</summary>
    public enum DeleteStep { PressDeleteButton, ViewConfirmationWindow, ButtonConfirmationWindow, ViewInfoWindow, ButtonInfoWindow, HelpshiftWindow }

    /// <summary>The player's answers before an account is deleted. Analytics depend on the names.</summary>
    public enum DeleteResult { none, delete, cancel }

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

    BlockButton CreateDeleteAccountButton() =>
        new BlockButton(Tone.Berry, radius: 24) { Object = { Active = CanDeleteAccount }, Clicked = () => RemoveAccount().Forget() }.Localized(DeleteAccount);

    /// <summary>Asks a question about the deletion, and reports the question and the answer. Returns whether the player still wants the deletion.</summary>
    static async Task<bool> Ask(Lkey question, DeleteStep shown, DeleteStep answered)
    {
        var answer = MessageBoxPopup.ShowWarning(question, yes: RemoveAccountDeleteButton);
        Track(shown);
        bool isSure = await answer;
        Track(answered, isSure ? DeleteResult.delete : DeleteResult.cancel);
        return isSure;
    }

    /// <summary>Reports a step to analytics, which count the steps from 1.</summary>
    static void Track(DeleteStep step, DeleteResult result = DeleteResult.none) =>
        new Status.DeleteAccountStat { step = step.ToString(), result = result.ToString(), id = (int)step + 1 }.Run();
}
