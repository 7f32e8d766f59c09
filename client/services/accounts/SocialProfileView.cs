using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui.Services;

/// <summary>A card for one of the two towns between which the player chooses. Both cards have the same design, so that neither is recommended.</summary>
public sealed class SocialProfileView : UIComponent, IDataView<SocialProfileView.Data>
{
    static readonly Lkey Current = "You are here";
    static readonly Lkey LastVisit = "Last visit:";
    static readonly Lkey Select = "Choose";

    const float Width = 880, Height = 890, Inner = Width - 28;

    readonly SocialConflictScreen _screen;
    readonly TownSkyline _town = new(Inner - 40, 452);
    readonly UIComponent _currentPanel =
        new Pill(62, new Glyph("home", 34) { Color = Palette.Cocoa }, Lettering.Plain("", 32).Localized(Current)) { Color = Tone.Honey.Light };
    readonly AvatarFace _avatar = new(64);
    readonly Label _name = Lettering.Plain("", 46),
        _level = Lettering.Outlined("", 48),
        _lastVisit = Lettering.Plain("", 28, Palette.Mocha).Localized(LastVisit),
        _lastAuth = Lettering.Plain("", 28, Palette.Mocha);
    readonly Amount _money = new("money", "", 42), _cash = new("cash", "", 42);
    Data _data = null!;

    public SocialProfileView(SocialConflictScreen screen)
    {
        _screen = screen;
        Rect.Size = new(Width, Height);
        var panel = new WoodPanel(48).At(0, 0, Width, Height);
        var star = Icons.Image("exp", 150);
        star.Add(_level.Around(75, 79));
        (_name.Align, _name.MinFontSize) = (new(0, .5f), 24);
        var visit = new Panel
        {
            With = [new Row { Gap = 8, Align = new(0, .5f) }],
            Children = [new Glyph("clock", 30) { Color = Palette.Mocha }, _lastVisit, _lastAuth]
        };
        var purse = new Panel { With = [new ShapeImage { Shape = WellShape.Butter with { Radius = 28 }, TakesPointers = false }] };
        purse.Add(_money.Around(210, 46), _cash.Around(602, 46));
        SelectButton.Clicked = () => OnClickSelect().Forget();
        panel.Content.Add(
            _town.At(20, 20),
            _currentPanel.At(44, 42),
            _avatar.At(44, 500),
            _name.At(206, 502, Inner - 390, 62),
            visit.At(206, 574, 470, 44),
            star.Around(Inner - 104, 560),
            purse.At(20, 650, Inner - 40, 90),
            SelectButton.At(20, 756, Inner - 40, 98));
        Children = [panel];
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
        (_money.Text, _cash.Text) = ($"{info.money:N0}", $"{info.cash:N0}");
        if ((GameData.As<AvatarData>(info.avatar) ?? GlobalConfigs.Instance.DefaultAvatar) is { } avatar)
            _avatar.Show(avatar).Forget();
    }

    async Task OnClickSelect()
    {
        var question = new SocialConfirmScreen.Data(_data.current, _data.profileInfo.level, _data.otherLevel);
        if (await ScreenController.Screen<SocialConfirmScreen>().Show(question).WaitForResult<SocialConfirmScreen, bool>())
            _screen.CloseWithResult(!_data.current);
    }

    /// <summary>Describes one of the two towns.</summary>
    /// <param name="profileInfo">The player's data in this town.</param>
    /// <param name="otherLevel">The player's level in the other town.</param>
    /// <param name="current">Whether this is the town that is loaded now.</param>
    public sealed record Data(Status.ProfileInfo profileInfo, int otherLevel, bool current);
}
