/*
 * Shows the level, name, last visit, money and portrait from one town's profile, and lets the
 * player pick that town. The constructor builds the layout once with empty labels, and SetData
 * fills them. A click on the button first opens a confirmation, and only a confirmed choice
 * reaches the conflict screen, as the Data object that SetData received.
 */
namespace Corvane.Gui.Services;

/// <summary>The card of one of the two towns between which the player chooses on a <see cref="SocialConflictScreen"/>.</summary>
/// <remarks>Both cards have the same design, so that neither is recommended.</remarks>
public sealed class SocialProfileView : UIComponent, IDataView<SocialProfileView.Data>
{
    static readonly Lkey Current = "You are here";
    static readonly Lkey LastVisit = "Last visit:";
    static readonly Lkey Select = "Choose";

    public const float Width = 880, Height = 890;
    const float Margin = 20;

    readonly SocialConflictScreen _screen;
    /// <summary>
    /// The height equals the one for which TownSkyline defines its buildings, so they keep their
    /// sizes: the city hall is 300 * 452 / 452 = 300 units large.
    /// </summary>
    readonly TownSkyline _town = new(Width - 2 * (WoodPanelShape.Frame + Margin), 452);
    readonly UIComponent _currentPanel =
        new Pill(62, new Glyph("home", 34) { Color = Palette.Cocoa }, Lettering.Plain("", 32).Localized(Current)) { Color = Tone.Honey.Light };
    readonly AvatarFace _avatar = new(64);
    readonly Label _name = Lettering.Plain("", 46).Aligned(0).Shrinking(24);
    readonly Label _lastAuth = Lettering.Plain("", 28, Palette.Mocha);
    readonly Label _level = Lettering.Outlined("", 48);
    readonly Amount _money = new("money", "", 42), _cash = new("cash", "", 42);
    /// <summary>
    /// Null until SetData runs, which must happen before the player can click the button, because
    /// OnClickSelect reads it.
    /// </summary>
    Data _data = null!;

    public SocialProfileView(SocialConflictScreen screen)
    {
        _screen = screen;
        SelectButton.Clicked = () => OnClickSelect().Forget();
        var panel = new WoodPanel(48);
        // The four rows and three gaps need 452 + 146 + 90 + 98 + 3 * 16 = 834 units, or 854 with
        // the upper margin. If a row grows, check that Height still suffices. The pill lies
        // outside the column, so hiding it doesn't move the rows.
        panel.Content.Add(
            new Column
            {
                Gap = 16,
                Stretches = true,
                Children = [_town, CreatePlayer().Sized(height: 146), CreatePurse().Sized(height: 90), SelectButton.Sized(height: 98)]
            }.In(Anchor.Fill, new(Margin, Margin, Margin, 0)),
            _currentPanel.In(Anchor.TopLeft, new(44, 42, 0, 0)));
        Children = [panel.In(Anchor.Fill)];
        Rect.Size = new(Width, Height);
    }

    public BlockButton SelectButton { get; } = new BlockButton(Tone.Sky, radius: 28) { FontSize = 44 }.Localized(Select);

    public void SetData(Data data)
    {
        _data = data;
        var info = data.profileInfo;
        _town.Show(info.level);
        _currentPanel.Object.Active = data.current;
        _name.Text = info.nickname ?? "";
        _level.Text = $"{info.level}";
        _lastAuth.Text = info.lastAuth.ToShortString();
        _money.Text = $"{info.money:N0}";
        _cash.Text = $"{info.cash:N0}";
        // An avatar that isn't found is replaced by the default one. If that is missing too, the
        // portrait stays as it is. Loading isn't awaited, so the texts don't wait for it.
        if ((GameData.As<AvatarData>(info.avatar) ?? GlobalConfigs.Instance.DefaultAvatar) is { } avatar)
            _avatar.Show(avatar).Forget();
    }

    /// <summary>Creates the row with the player's portrait, name, last visit and level.</summary>
    Row CreatePlayer()
    {
        var clock = new Glyph("clock", 30) { Color = Palette.Mocha };
        var caption = Lettering.Plain("", 28, Palette.Mocha).Localized(LastVisit);
        var visit = new Row { Gap = 8, Align = new(0, .5f), Children = [clock, caption, _lastAuth] };
        var names = new Column { Gap = 10, Stretches = true, Children = [_name.Sized(height: 62), visit.Sized(height: 44)], Rect = { Grow = 1 } };
        var star = Icons.Image("exp", 150);
        star.Add(_level.On(Anchor.Center, y: -4));
        return new() { Gap = 26, Align = new(0, .5f), Padding = new(24, 0, 9, 0), Children = [_avatar, names, star] };
    }

    Row CreatePurse() => new() { With = [(WellShape.Butter with { Radius = 28 }).Drawn()], Children = [Half(_money), Half(_cash)] };

    /// <summary>
    /// Both halves grow by the same factor, so that money and cash share the row evenly.
    /// </summary>
    static Panel Half(Amount content) => new() { Rect = { Grow = 1, Stretches = true }, Children = [content] };

    async Task OnClickSelect()
    {
        // Picking this card keeps its level and gives up the other one. With level 12 here and 30
        // in the other town, keptLevel is 12 and lostLevel is 30.
        var question = new SocialConfirmScreen.Data(staysHere: _data.current, keptLevel: _data.profileInfo.level, lostLevel: _data.otherLevel);
        bool isConfirmed = await ScreenController.Screen<SocialConfirmScreen>().Show(question).WaitForResult<SocialConfirmScreen, bool>();
        if (isConfirmed)
            _screen.Choose(_data);
    }

    /// <summary>Describes one of the two towns.</summary>
    /// <param name="otherLevel">The player's level in the other town.</param>
    /// <param name="current">Whether this is the town that is loaded now.</param>
    public sealed record Data(Status.ProfileInfo profileInfo, int otherLevel, bool current);
}
