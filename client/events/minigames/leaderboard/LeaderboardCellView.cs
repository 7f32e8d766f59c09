namespace Corvane.Gui.Events;

/// <summary>A row of a leaderboard: either a player, or the heading of an award above the players who get it.</summary>
public sealed class LeaderboardCellView : UIComponent, IDataView<EventLeaderboardsRenderer.LeaderboardCellData>
{
    public const float Width = 1306;

    const float Height = 92, LeftMargin = 36;

    readonly Row _headerBlock = new() { Gap = 22, Align = new(0, .5f) };
    readonly TitleBoard _headerText = new("", 32, 190);
    readonly ItemStackList _headerAwardsList = new(() => new ItemStackView(54)) { container = new Row { Gap = 22, Align = new(.5f) } };
    readonly LeaderboardBanner _userBlock = new();

    readonly Panel _fadeUp = LeaderboardOwnRow.CreateBackground(isTop: true), _fadeDown = LeaderboardOwnRow.CreateBackground(isTop: false);

    public LeaderboardCellView()
    {
        _headerBlock.Add(_headerText, new Pill(60, _headerAwardsList.container));
        Rect.Size = new(Width, Height);
        Children = [_fadeUp, _fadeDown, _headerBlock.In(Anchor.Fill, new(LeftMargin, 6, 0, 8)), _userBlock.In(Anchor.Fill, new(LeftMargin, 0, 0, 0))];
        SetFade(fadeVisible: false, up: false);
    }

    /// <summary>Whether the row shows the player of this game, not a heading or an opponent.</summary>
    public bool isMe { get; private set; }

    public void SetData(EventLeaderboardsRenderer.LeaderboardCellData data)
    {
        bool isHeader = data.Type == EventLeaderboardsRenderer.CellType.Header;
        isMe = !isHeader && data.User!.playerId == Profile.current?.id;
        _headerBlock.Object.Active = isHeader;
        _userBlock.Object.Active = !isHeader;
        if (isHeader)
        {
            _headerText.Localized(data.Header);
            _headerAwardsList.SetData(data.LeaderboardAward!.Awards);
        }
        else
            _userBlock.SetData(data.User!, isMe, data.Offset, data.ScoreSprite);
    }

    /// <summary>Shows or hides a background that covers other rows. Only for the copy of the player's row that <see cref="LeaderboardOwnRow"/> shows.</summary>
    /// <param name="up">Whether the copy is at the upper edge of the list, not at the lower one.</param>
    public void SetFade(bool fadeVisible, bool up)
    {
        _fadeUp.Object.Active = fadeVisible && up;
        _fadeDown.Object.Active = fadeVisible && !up;
    }
}
