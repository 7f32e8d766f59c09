namespace Corvane.Gui.Town;

/// <summary>The card of the <see cref="ProfileScreen"/>: the player's avatar, level and name, and a switch that shows the avatar in the HUD.</summary>
sealed class CitizenCard : UIComponent
{
    const int MaxNameLength = 20;

    readonly AvatarFace _face = new(128);
    readonly Label _level = Lettering.Outlined("", 36);

    public CitizenCard()
    {
        var title = Lettering.Outlined("", 36, Color.Hex(0x1F6159)).Localized(ProfileScreen.Citizen).Shrinking(24);
        var banner = new PlateShape(Color.Hex(0x3FA79B), 26).Drawn();
        banner.Add(title.In(Anchor.Fill, new(12, 0)));
        var star = Icons.Image("exp", 112);
        star.Add(_level);
        var edit = new RoundButton(Tone.Sky, "edit", 35) { Clicked = NameField.Focus };
        var inMainView = Lettering.Plain("", 27).Localized(ProfileScreen.InMainView);
        With = [new BlockShape(Tone.Milk with { Face = Palette.Butter, Light = Palette.White }, 30, 8).Drawn()];
        Object.Angles = new(0, 0, 1.2f);
        Children =
        [
            banner.Sized(height: 92).In(Anchor.FillTop, 12),
            _face.On(Anchor.Top, y: 314),
            star.On(Anchor.Top, 100, 412),
            new Row { Gap = 12, Align = new(0, .5f), Children = [NameField.Sized(324, 70), edit] }.In(Anchor.TopLeft, new(50, 478, 0, 0)),
            inMainView.In(Anchor.BottomLeft, new(44, 0, 0, 62)),
            ShowOnHUD.In(Anchor.BottomRight, new(0, 0, 44, 48))
        ];
    }

    public NameInputField NameField { get; } = new() { activateOnShow = false, characterLimit = MaxNameLength };

    public Switch ShowOnHUD { get; } = new();

    public int Level { set => _level.Text = $"{value}"; }

    /// <summary>Shows an avatar on the card. With <paramref name="isStamped"/>, it appears with a short animation.</summary>
    public async Task ShowFace(AvatarData avatar, bool isStamped)
    {
        await _face.Show(avatar);
        if (isStamped && !IsDestroyed)
        {
            _face.Object.Scale = new(1.35f);
            _face.Object.ScaleTo(1, .2f, Ease.OutBack).InRealTime();
        }
    }
}
