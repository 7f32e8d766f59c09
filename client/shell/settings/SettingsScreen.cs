using Corvane.Gui.Services;
using Corvane.Network;
using Corvane.Services;
using Corvane.World;

namespace Corvane.Gui.Shell;

/// <summary>The settings: switches for the sounds and for purchases, and buttons for the language, full screen, accounts, help and web pages.</summary>
public sealed class SettingsScreen : UIScreen, IScreenSetup
{
    /// <summary>Heights in UI units. That of the popup's frame includes its title and footer. The cat stands on the popup.</summary>
    const float SwitchHeight = 296, FrameHeight = 268, CatHeight = 178;

    /// <summary>The size of the buttons below the switches, and the space between them, in UI units.</summary>
    const float ButtonWidth = 471, ButtonHeight = 98, ColumnGap = 18, RowGap = 20;

    /// <summary>The width of a switch, in UI units. The row of three switches is as wide as the two columns of buttons.</summary>
    const float SwitchWidth = (2 * ButtonWidth - ColumnGap) / 3;

    /// <summary>Each language's own name for itself.</summary>
    static readonly Lkey NameOfThis = "English";
    static readonly Lkey Settings = "Settings";
    static readonly Lkey Music = "Music";
    static readonly Lkey Sounds = "Sounds";
    static readonly Lkey AskBeforeSpending = "Ask before spending";
    static readonly Lkey FullScreen = "Full screen";
    static readonly Lkey InWindow = "In a window";
    static readonly Lkey SaveMyTown = "Keep my town safe";
    static readonly Lkey Help = "Help";
    static readonly Lkey Copied = "Copied!";
    static readonly Lkey<LString> Version = "Version: [0]";
    static readonly Lkey<LString> PlayerId = "Player ID: [0]";

    readonly Label _playerLabel = Lettering.Plain("", 26, Palette.Mocha), _versionLabel = Lettering.Plain("", 24, Palette.Mocha);
    readonly MessageTooltip _copyTip = new();
    readonly Popup _popup = new Popup("", 1080, 0).Titled(Settings);
    readonly Panel _popupContainer;

    /// <summary>The buttons below the switches. Hidden buttons leave no gap.</summary>
    readonly Grid _buttons = new() { CellSize = new(ButtonWidth, ButtonHeight), Gap = new(ColumnGap, RowGap), Columns = 2 };

    string _shortPlayerId = "";

    public SettingsScreen()
    {
        fade = BlurredWorld();
        _popup.Closing = Close;
        CopyIdButton.Clicked = CopyId;
        HelpButton.Object.Active = HelpshiftSupport.IsAvailable;
        _buttons.Add(LanguageButton, AccountsButton, WindowButton, HelpButton, CreatePages());
        var player = new Row { Gap = 14, Align = new(0, .5f), Children = [_playerLabel, CopyIdButton] };
        _popup.Content.Add(
            new Column { Gap = 28, Children = [CreateSwitches(), _buttons] }.In(Anchor.TopLeft, new(44, 72, 0, 0)),
            player.Sized(620, 68).In(Anchor.BottomLeft, new(56, 0, 0, 40)),
            _versionLabel.In(Anchor.BottomRight, new(0, 0, 56, 58)));
        // The lower 22 units of the picture are in front of the popup's frame.
        _popup.Add(Icons.Image("zazoza", CatHeight + 22).OnFoot(190, 22));
        _popupContainer = new() { Children = [_popup] };
        Children = [fade, new ScreenVeil(), _popupContainer, _copyTip];
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.Popup;

    public Switch MusicSwitch { get; } = new();
    public Switch SoundSwitch { get; } = new();

    /// <summary>Sets whether the player is asked before diamonds are spent.</summary>
    public Switch CashSwitch { get; } = new();

    public BlockButton LanguageButton { get; } =
        CreateButton("globe", NameOfThis, () => ScreenController.Screen<SettingsLangScreen>().Show().Forget());

    public BlockButton WindowButton { get; } = CreateButton("map", FullScreen, () => App.Window.FullScreen = !App.Window.FullScreen);

    /// <summary>Opens the accounts with other services. Hidden if the platform supports none.</summary>
    public BlockButton AccountsButton { get; } =
        CreateButton("key", SaveMyTown, () => ScreenController.Screen<SettingsSocialScreen>().Show().Forget());

    /// <summary>Opens the help page. Hidden if there is none.</summary>
    public BlockButton HelpButton { get; } = CreateButton("letter", Help, () => HelpshiftSupport.ShowFAQ().Forget());

    public RoundButton CopyIdButton { get; } = new(Tone.Milk, "copy", 30);

    public Task Setup()
    {
        _shortPlayerId = InnerIdConverter.ToString(Status.InstanceReadonly.innerId);
        _playerLabel.Localized(PlayerId[(LString)_shortPlayerId]);
        _versionLabel.Localized(Version[(LString)AppVersion.App.BuildName]);
        ShowSwitches();
        AccountsButton.Object.Active = SocialController.HasPlatforms;
        return Task.CompletedTask;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        OwnWhileEnabled(App.Window.FullScreenChanged.Follow(ShowWindow));
        ShowWindow();
    }

    /// <summary>Adapts the popup's height to its visible buttons, and makes the popup fit into the window together with the cat.</summary>
    protected override void Arrange()
    {
        // The layout runs only afterwards, so the height can't be measured.
        int rows = (_buttons.Children.Count(button => button.Active) + 1) / 2;
        float height = FrameHeight + SwitchHeight + rows * (ButtonHeight + RowGap);
        _popup.Rect.Size = new(_popup.Rect.Size.X, height);
        // The popup is slightly below the centre. If there isn't enough space for the cat above it, it is further down.
        const float windowHeight = 1080, margin = 20;
        float spaceAbove = (windowHeight - height) / 2;
        _popup.Rect.Position = new(0, -MathF.Max(50, CatHeight - spaceAbove));
        _popupContainer.Object.Scale = new(MathF.Min(1, (windowHeight - 2 * margin) / (height + CatHeight)));
    }

    static BlockButton CreateButton(string icon, LString text, Action go)
    {
        var button = new BlockButton(Tone.Sky, radius: 26) { FontSize = 32, Clicked = go }.Localized(text);
        button.Put(Icons.Image(icon, 82).Around(56, 42));
        return button;
    }

    /// <summary>Creates a row with the buttons for the game's pages in social networks. It is as wide as one of the other buttons.</summary>
    static Row CreatePages()
    {
        (string Icon, string Address)[] pages = [("heart", GlobalConfigs.Instance.fbURL), ("newspaper", GlobalConfigs.Instance.instaURL)];
        var row = new Row { Gap = 19, Align = new(0, .5f) };
        foreach (var (icon, address) in pages.Where(page => page.Address != ""))
        {
            var button = new BlockButton(Tone.Sky, radius: 26) { Icon = icon, FontSize = 46, Clicked = () => App.Platform.OpenLink(address) };
            row.Add(button.Sized((ButtonWidth - row.Gap) / 2, ButtonHeight));
        }
        row.Object.Active = row.Children.Count > 0;
        return row;
    }

    Row CreateSwitches() => new()
    {
        Gap = ColumnGap,
        Children =
        [
            CreateSwitch("music", Music, MusicSwitch, SendSounds),
            CreateSwitch("bell", Sounds, SoundSwitch, SendSounds),
            CreateSwitch("cash", AskBeforeSpending, CashSwitch, SendCashConfirm)
        ]
    };

    static Panel CreateSwitch(string icon, LString text, Switch setting, Action send)
    {
        setting.Changed = _ => send();
        var picture = new Panel { With = [new PlateShape(Color.Hex(0xE3F2C8), 66).Drawn()], Children = [Icons.Image(icon, 122).On(Anchor.Center, y: 1)] };
        return new Panel
        {
            With = [new BlockShape(Palette.Card, 30, 7).Drawn()],
            Children =
            [
                picture.Sized(132, 132).In(Anchor.Top, new(0, 22, 0, 0)),
                Lettering.Plain("", 26).Localized(text).Centred(spacing: .95f).Sized(height: 56).In(Anchor.FillTop, new(12, 148, 12, 0)),
                setting.In(Anchor.Bottom, new(0, 0, 0, 26))
            ]
        }.Sized(SwitchWidth, SwitchHeight);
    }

    /// <summary>Makes the switches show the stored settings, without sending these again.</summary>
    void ShowSwitches()
    {
        // The switches also report the following changes. Send ignores them because of the lock.
        using var busy = Lock();
        var status = Status.InstanceReadonly;
        MusicSwitch.IsOn = !status.musicOff;
        SoundSwitch.IsOn = !status.soundOff;
        CashSwitch.IsOn = status.cashSpendConfirm;
    }

    void SendSounds() => Send(new Status.UpdateSoundSettings { musicOff = !MusicSwitch.IsOn, soundOff = !SoundSwitch.IsOn }).Forget();

    void SendCashConfirm() => Send(new Status.UpdateCashConfirmSettings { cashSpendConfirm = CashSwitch.IsOn }).Forget();

    /// <summary>Sends a changed setting. If that fails, the switches go back to the stored values.</summary>
    async Task Send(RequestBase change)
    {
        // The player can't click anything while the screen is locked, so this is a change by ShowSwitches.
        if (Locked)
            return;
        using var busy = Lock();
        using var end = new Finally(ShowSwitches);
        await change;
        // The change may be that of the sounds or the music.
        SoundWorldComponent.Get()?.UpdateState();
    }

    void ShowWindow() => WindowButton.Localized(App.Window.FullScreen ? InWindow : FullScreen);

    void CopyId()
    {
        App.Platform.Clipboard = _shortPlayerId;
        _copyTip.Show(CopyIdButton.Rect, Copied);
    }
}
