namespace Corvane.Gui.Services;

/// <summary>Lets players link accounts of other services to their town, so that they can open it on several devices.</summary>
public sealed partial class SettingsSocialScreen : PopupScreen, IScreenSetup
{
    static readonly Lkey Header = "Accounts";
    static readonly Lkey Desc = "Sign in, and your town opens on your other devices, too.";

    readonly Figure _postman = new Figure(App.Assets.Get<Sprite>("sam"), 560).OnFoot(206, 668);

    public SettingsSocialScreen() : base(Header, width: 1240, height: 720)
    {
        Popup.Rect.Position = new(0, -20);
        FacebookButton = new(this);
        AppleAuthButton = new(this);
        GoogleGameServicesButton = new(this);
        // The area beside the postman. The cards of the services hang from a shelf there, with hooks in the gap.
        const float left = 396, width = 780;
        var words = Lettering.Sentence("", 32).WrappedAt(690).Localized(Desc);
        var shelf = new ShapeImage { Shape = new BlockShape(Palette.Wood, 12, 9), TakesPointers = false };
        var cards = new Row { Gap = 40, Align = new(.5f, 1), Children = [FacebookButton, AppleAuthButton, GoogleGameServicesButton] };
        Content.Add(
            _postman,
            new Bubble(words) { TailFrom = new(0, .5f), TailLength = 26, Padding = new(28, 20) }.At(left + 24, 76),
            new Column { Gap = 28, Children = [shelf.Sized(width, 34), cards.Sized(width, 372)] }.At(left, 222),
            CreateDeleteAccountButton().At(left, 668, 300, 72));
    }

    public SocialButton FacebookButton { get; }
    public SocialButton AppleAuthButton { get; }
    public SocialButton GoogleGameServicesButton { get; }

    public async Task Setup()
    {
        FacebookButton.SetData(SocialType.Facebook);
        AppleAuthButton.SetData(SocialType.AppleId);
        GoogleGameServicesButton.SetData(SocialType.GooglePlayGameServices);
        // The screen opens only when this large picture is loaded. If that fails, it shows the postman's small one.
        _postman.Person = await App.Assets.LoadAsync<Sprite>("samFigure");
    }
}
