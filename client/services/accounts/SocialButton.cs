using Corvane.Services;

namespace Corvane.Gui.Services;

/// <summary>A card for a service, with a button that signs the player in or out. Its picture, a key, is pale until the account is linked to the town.</summary>
public sealed class SocialButton : UIComponent
{
    const float Width = 350, Height = 372;

    readonly Image _key = Icons.Image("key", 170);
    readonly Label _name = Lettering.Plain("", 36);
    readonly UIComponent _check = Badge.Check(28);
    readonly UIScreen _screen;
    SocialPlatform? _platform;
    SocialType _type;

    /// <param name="screen">The screen to close when the player has signed in or out.</param>
    public SocialButton(UIScreen screen)
    {
        _screen = screen;
        Button.Clicked = () => OnClick().Forget();
        Rect.Size = new(Width, Height);
        With = [new BlockShape(Palette.Card, 30, 8).Drawn()];
        Children =
        [
            // The key hangs on a hook above the card.
            new HookShape(180).Drawn().Sized(180, 78).In(Anchor.Top, new(0, -72, 0, 0)),
            _key.On(Anchor.Top, y: 98),
            _check.On(Anchor.Top, 78, 42),
            _name.On(Anchor.Top, y: 208),
            Button.Sized(height: 96).In(Anchor.FillBottom, 24)
        ];
    }

    public BlockButton Button { get; } = new(Tone.Leaf, radius: 26) { FontSize = 38, IgnoresDoubleClicks = true };

    /// <summary>Shows a service on this card, or hides the card if the platform doesn't support the service.</summary>
    public void SetData(SocialType type)
    {
        _type = type;
        _platform = SocialController.GetPlatform(type);
        Object.Active = _platform != null;
        _name.Text = GetName(type);
        UpdateStatus();
        if (_platform is { IsLinked: true })
            SwingIn();
    }

    /// <summary>Returns the name of a service, which is the same in all languages.</summary>
    static string GetName(SocialType type) => type switch
    {
        SocialType.AppleId => "Apple ID",
        SocialType.GooglePlayGameServices => "Google Play",
        _ => type.ToString(),
    };

    void UpdateStatus()
    {
        if (_platform == null)
            return;
        bool isLinked = _platform.IsLinked;
        Button.Localized((isLinked ? GlobalKeys.LogOut : GlobalKeys.LogIn)[_type]);
        Button.Tone = isLinked ? Tone.Milk : Tone.Leaf;
        Button.Interactable = !isLinked || _platform.CanLogOut;
        _key.Color = isLinked ? Color.White : Palette.Cocoa.Fade(.2f);
        _check.Object.Active = isLinked;
    }

    void SwingIn() => _key.Animate(-50, 0, .6f, angle => _key.Object.Angles = new(0, 0, angle), Ease.OutBack).InRealTime();

    async Task OnClick()
    {
        using var busy = _screen.Lock();
        using var end = new Finally(UpdateStatus);
        // Signs the player in and links the account to the town. If it is already linked, does the opposite.
        bool hasSwitched = await _platform!.SwitchLogInAndLink() == SocialPlatform.Result.Success;
        if (hasSwitched)
            _screen.Close();
    }
}
