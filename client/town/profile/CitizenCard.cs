namespace Corvane.Gui.Town;

/// <summary>The card of the <see cref="ProfileScreen"/>: the player's avatar, level and name, and a switch that shows the avatar in the HUD.</summary>
/// <remarks>The screen sets all values, and saves what the player has changed.</remarks>
sealed class CitizenCard : UIComponent
{
    readonly AvatarFace _face = new(128);
    readonly Label _level = Lettering.Outlined("", 36);

    public CitizenCard(Lkey title, Lkey switchText)
    {
        var banner = new PlateShape(Color.Hex(0x3FA79B), 26).Drawn();
        banner.Add(Lettering.Outlined("", 36, Color.Hex(0x1F6159)).Localized(title).Shrinking(24).In(Anchor.Fill, new(12, 0)));
        var star = Icons.Image("exp", 112);
        star.Add(_level);
        var edit = new RoundButton(Tone.Sky, "edit", 35) { Clicked = NameField.Focus };
        var name = new Row { Gap = 12, Align = new(0, .5f), Children = [NameField.Sized(324, 70), edit] };
        With = [new BlockShape(Tone.Milk with { Face = Palette.Butter, Light = Palette.White }, 30, 8).Drawn()];
        Object.Angles = new(0, 0, 1.2f);

        // The star with the level overlaps the lower right edge of the avatar. The name is below both.
        const float faceY = 314, starY = faceY + 98, nameTop = faceY + 164;
        Children =
        [
            banner.Sized(height: 92).In(Anchor.FillTop, 12),
            _face.On(Anchor.Top, y: faceY),
            star.On(Anchor.Top, 100, starY),
            name.In(Anchor.TopLeft, new(50, nameTop, 0, 0)),
            Lettering.Plain("", 27).Localized(switchText).In(Anchor.BottomLeft, new(44, 0, 0, 62)),
            ShowOnHUD.In(Anchor.BottomRight, new(0, 0, 44, 48))
        ];
    }

    public NameInputField NameField { get; } = new() { activateOnShow = false, characterLimit = 20 };

    public Switch ShowOnHUD { get; } = new();

    public int Level { set => _level.Text = $"{value}"; }

    /// <summary>Shows an avatar as soon as its picture has loaded.</summary>
    /// <param name="animate">Whether the avatar shrinks to its size, as if it was stamped onto the card.</param>
    public async Task ShowFace(AvatarData avatar, bool animate)
    {
        await _face.Show(avatar);
        if (!animate || IsDestroyed)
            return;
        _face.Object.Scale = new(1.35f);
        _face.Object.ScaleTo(1, .2f, Ease.OutBack).InRealTime();
    }
}
