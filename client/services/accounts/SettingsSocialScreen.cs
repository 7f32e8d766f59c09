using Corvane.Services;

namespace Corvane.Gui.Services;

/// <summary>Lets players link accounts of other services to their town, so that they can open it on several devices.</summary>
public sealed class SettingsSocialScreen : UIScreen, IScreenSetup
{
    static readonly Lkey Header = "Accounts";
    static readonly Lkey Desc = "Sign in, and your town opens on your other devices, too.";
    static readonly Lkey DeleteAccount = "Delete account";
    static readonly Lkey<LString> RemoveAccountText = "Please delete my game account. Player ID: [0]";
    static readonly Lkey RemoveAccountBewareText = "Your town and everything you've bought will be gone. Nobody can bring them back.";
    static readonly Lkey RemoveAccountConfirmText = "Delete the account for good?";
    static readonly Lkey RemoveAccountDeleteButton = "Delete";

    const float Width = 1240, Height = 720;

    readonly Figure _postman = new(App.Assets.Get<Sprite>("sam"), 560);
    readonly Label _words = Lettering.Sentence("", 32);
    readonly BlockButton _deleteAccountButton;

    public SettingsSocialScreen()
    {
        var popup = new Popup("", Width, Height) { Closing = Close, Rect = { Position = new(0, -20) } };
        popup.Board.Localized(Header);
        _words.MaxWidth = 690;
        FacebookButton = new(this);
        AppleAuthButton = new(this);
        GoogleGameServicesButton = new(this);
        var buttons = new Panel { With = [new Row { Gap = 40, Align = new(.5f, 1) }], Children = [FacebookButton, AppleAuthButton, GoogleGameServicesButton] };
        // This button is hidden at present, because players ask the support to delete their account.
        _deleteAccountButton = new BlockButton(Tone.Berry, radius: 24) { Clicked = () => RemoveAccount().Forget() }.Localized(DeleteAccount);
        _deleteAccountButton.Object.Active = false;
        popup.Content.Add(
            _postman.OnFoot(206, 668),
            new Bubble(_words) { TailFrom = new(0, .5f), TailLength = 26, Padding = new(28, 20) }.At(420, 76),
            new ShapeImage { Shape = new BlockShape(Palette.Wood, 12, 9), TakesPointers = false }.At(396, 222, 780, 34),
            buttons.At(396, 284, 780, 372),
            _deleteAccountButton.At(396, 668, 300, 72));
        Children = [popup];
    }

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

    public SocialButton FacebookButton { get; }
    public SocialButton AppleAuthButton { get; }
    public SocialButton GoogleGameServicesButton { get; }

    public async Task Setup()
    {
        FacebookButton.SetData(SocialType.Facebook);
        AppleAuthButton.SetData(SocialType.AppleId);
        GoogleGameServicesButton.SetData(SocialType.GooglePlayGameServices);
        _words.Localized(Desc);
        _postman.Person = await App.Assets.LoadAsync<Sprite>("samFigure");
    }

    /// <summary>Asks the player twice whether to delete the account, then opens a message to the support that requests this.</summary>
    public async Task RemoveAccount()
    {
        Track(DeleteStep.PressDeleteButton);
        if (!await Ask(RemoveAccountBewareText, DeleteStep.ViewConfirmationWindow, DeleteStep.ButtonConfirmationWindow) ||
            !await Ask(RemoveAccountConfirmText, DeleteStep.ViewInfoWindow, DeleteStep.ButtonInfoWindow))
            return;
        HelpshiftSupport.CreateNewTicket(RemoveAccountText[(LString)Status.InstanceReadonly.ShortId].ToString(), ["cv: req: delete data (auto)"]).Forget();
        Track(DeleteStep.HelpshiftWindow);
        Close();
    }

    /// <summary>Asks a question about the removal.</summary>
    /// <param name="shown">The step to report when the question appears.</param>
    /// <param name="answered">The step to report with the player's answer.</param>
    /// <returns>Whether the player still wants to delete the account.</returns>
    static async Task<bool> Ask(Lkey question, DeleteStep shown, DeleteStep answered)
    {
        // The large green button keeps the account, and so does the close button.
        var answer = MessageBoxPopup.Ask(new(question)
        {
            mode = MessageBoxPopup.Mode.YesNo,
            okText = GlobalKeys.No,
            cancelText = RemoveAccountDeleteButton,
            dismissed = MessageBoxPopup.ButtonIds.Ok,
        });
        Track(shown);
        bool isSure = await answer == MessageBoxPopup.ButtonIds.Cancel;
        Track(answered, isSure ? DeleteResult.delete : DeleteResult.cancel);
        return isSure;
    }

    static void Track(DeleteStep step, DeleteResult result = DeleteResult.none) =>
        new Status.DeleteAccountStat { step = step.ToString(), result = result.ToString(), id = (int)step + 1 }.Run();
}
