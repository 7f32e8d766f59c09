namespace Corvane.Gui.Services;

/// <summary>Lets players link accounts of other services to their town, so that they can open it on several devices.</summary>
public sealed partial class SettingsSocialScreen : PopupScreen, IScreenSetup
{
    static readonly Lkey Header = "Accounts";
    static readonly Lkey Desc = "Sign in, and your town opens on your other devices, too.";

    const float Width = 1240, Height = 720;

    /// <summary>The left edge and the width of the shelf beside the postman, from which the cards of the services hang.</summary>
    const float ShelfLeft = 396, ShelfWidth = 780;

    readonly Figure _postman = new(App.Assets.Get<Sprite>("sam"), 560);
    readonly Label _words = Lettering.Sentence("", 32).WrappedAt(690);

    public SettingsSocialScreen() : base(Header, Width, Height)
    {
        Popup.Rect.Position = new(0, -20);
        FacebookButton = new(this);
        AppleAuthButton = new(this);
        GoogleGameServicesButton = new(this);
        var buttons = new Panel { With = [new Row { Gap = 40, Align = new(.5f, 1) }], Children = [FacebookButton, AppleAuthButton, GoogleGameServicesButton] };
        Content.Add(
            _postman.OnFoot(206, 668),
            new Bubble(_words) { TailFrom = new(0, .5f), TailLength = 26, Padding = new(28, 20) }.At(420, 76),
            new ShapeImage { Shape = new BlockShape(Palette.Wood, 12, 9), TakesPointers = false }.At(ShelfLeft, 222, ShelfWidth, 34),
            buttons.At(ShelfLeft, 284, ShelfWidth, 372),
            CreateDeleteAccountButton().At(ShelfLeft, 668, 300, 72));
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
}
