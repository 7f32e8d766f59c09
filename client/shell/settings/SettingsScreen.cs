using Corvane.Gui.Services;
using Corvane.Network;
using Corvane.Services;
using Corvane.World;

namespace Corvane.Gui.Shell;

/// <summary>The settings, with buttons for the language, full screen, accounts, help and web pages.</summary>
public sealed class SettingsScreen : UIScreen, IScreenSetup
{
    /// <summary>The heights of the switches and of the buttons below them, and the space between two buttons, in UI units.</summary>
    const float SwitchHeight = 296, ButtonHeight = 98, ButtonGap = 20;

    /// <summary>The height that the popup needs for its frame, title and footer, and the height of the cat that sits on it, in UI units.</summary>
    const float FrameHeight = 268, CatHeight = 178;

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
    readonly Grid _buttons = new() { CellSize = new(471, ButtonHeight), Gap = new(18, ButtonGap), Columns = 2 };

    string _shortPlayerId = "";

    public SettingsScreen()
    {
        fade = BlurredWorld();
        _popup.Closing = Close;
        HelpButton.Object.Active = HelpshiftSupport.IsAvailable;
        _buttons.Add(LanguageButton, AccountsButton, WindowButton, HelpButton, CreatePages());
        CopyIdButton.Clicked = CopyId;
        var player = new Row { Gap = 14, Align = new(0, .5f), Children = [_playerLabel, CopyIdButton] };
        _popup.Content.Add(
            new Column { Gap = 28, Children = [CreateSwitches(), _buttons] }.In(Anchor.TopLeft, new(44, 72, 0, 0)),
            player.Sized(620, 68).In(Anchor.BottomLeft, new(56, 0, 0, 40)),
            _versionLabel.In(Anchor.BottomRight, new(0, 0, 56, 58)));
        _popup.Add(Icons.Image("zazoza", 200).OnFoot(190, 22));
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
        // While the screen is locked, changes of the switches aren't sent to the server.
        using (Lock())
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

    /// <summary>Adapts the popup's height to its buttons. Shrinks the popup if it doesn't fit into the window together with the picture above it.</summary>
    protected override void Arrange()
    {
        const float screenHeight = 1080, margin = 20;
        int rows = (_buttons.Children.Count(button => button.Active) + 1) / 2;
        float height = FrameHeight + SwitchHeight + rows * (ButtonHeight + ButtonGap);
        _popup.Rect.Size = new(_popup.Rect.Size.X, height);
        // The popup is slightly below the centre. If it is high, it is moved further down until there is enough space for the cat.
        _popup.Rect.Position = new(0, -MathF.Max(50, (height - screenHeight) / 2 + CatHeight));
        _popupContainer.Object.Scale = new(MathF.Min(1, (screenHeight - 2 * margin) / (height + CatHeight)));
    }

    static BlockButton CreateButton(string icon, LString text, Action go)
    {
        var button = new BlockButton(Tone.Sky, radius: 26) { FontSize = 32, Clicked = go }.Localized(text);
        button.Put(Icons.Image(icon, 82).Around(56, 42));
        return button;
    }

    /// <summary>Creates a row of small buttons for the game's pages in social networks. Pages without an address are left out.</summary>
    static Row CreatePages()
    {
        var row = new Row { Gap = 19, Align = new(0, .5f) };
        foreach (var (icon, address) in ((string, string)[])[("heart", GlobalConfigs.Instance.fbURL), ("newspaper", GlobalConfigs.Instance.instaURL)])
        {
            if (address == "")
                continue;
            var button = new BlockButton(Tone.Sky, radius: 26) { Icon = icon, FontSize = 46, Clicked = () => App.Platform.OpenLink(address) };
            row.Add(button.Sized(226, ButtonHeight));
        }
        row.Object.Active = row.Children.Count > 0;
        return row;
    }

    Row CreateSwitches()
    {
        MusicSwitch.Changed = _ => SendSounds();
        SoundSwitch.Changed = _ => SendSounds();
        CashSwitch.Changed = on => Send(new Status.UpdateCashConfirmSettings { cashSpendConfirm = on }).Forget();
        return new Row
        {
            Gap = 18,
            Children =
            [
                CreateSwitch("music", Music, MusicSwitch),
                CreateSwitch("bell", Sounds, SoundSwitch),
                CreateSwitch("cash", AskBeforeSpending, CashSwitch)
            ]
        };
    }

    static Panel CreateSwitch(string icon, LString text, Switch change)
    {
        var picture = new Panel { With = [new PlateShape(Color.Hex(0xE3F2C8), 66).Drawn()], Children = [Icons.Image(icon, 122)] };
        return new Panel
        {
            With = [new BlockShape(Palette.Card, 30, 7).Drawn()],
            Children =
            [
                picture.Sized(132, 132).On(Anchor.Top, y: 88),
                Lettering.Plain("", 26).Localized(text).Centred(spacing: .95f).Sized(height: 56).In(Anchor.FillTop, new(12, 148, 12, 0)),
                change.In(Anchor.Bottom, new(0, 0, 0, 26))
            ]
        }.Sized(308, SwitchHeight);
    }

    void ShowSwitches()
    {
        var status = Status.InstanceReadonly;
        MusicSwitch.IsOn = !status.musicOff;
        SoundSwitch.IsOn = !status.soundOff;
        CashSwitch.IsOn = status.cashSpendConfirm;
    }

    void ShowWindow() => WindowButton.Localized(App.Window.FullScreen ? InWindow : FullScreen);

    void SendSounds() => Send(new Status.UpdateSoundSettings { musicOff = !MusicSwitch.IsOn, soundOff = !SoundSwitch.IsOn }).Forget();

    /// <summary>Sends a changed setting. If that fails, the switches go back to the stored values.</summary>
    async Task Send(RequestBase change)
    {
        if (Locked)
            return;
        using var busy = Lock();
        try
        {
            await change;
            // The change may be that of the sounds or the music.
            SoundWorldComponent.Get()?.UpdateState();
        }
        finally
        {
            ShowSwitches();
        }
    }

    void CopyId()
    {
        App.Platform.Clipboard = _shortPlayerId;
        _copyTip.Show(CopyIdButton.Rect, Copied);
    }
}
