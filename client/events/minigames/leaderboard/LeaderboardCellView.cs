namespace Corvane.Gui.Events;

/// <summary>A row of a leaderboard: either a player, or the heading of an award above the players who get it.</summary>
public sealed class LeaderboardCellView : UIComponent, IDataView<EventLeaderboardsRenderer.LeaderboardCellData>
{
    public const float Width = 1306;

    const float HeaderHeight = 78, UserHeight = 92, Left = 36;

    readonly Row _headerBlock = new() { Gap = 22, Align = new(0, .5f) };
    readonly TitleBoard _headerText = new("", 32, 190);
    readonly ItemStackList _headerAwardsList = new(() => new ItemStackView(54)) { container = new Row { Gap = 22, Align = new(.5f) } };
    readonly Panel _userBlock = new();
    readonly LeaderboardBanner _banner = new();
    readonly Panel _fadeUp = Veil(isUp: true), _fadeDown = Veil(isUp: false);

    public LeaderboardCellView()
    {
        _headerBlock.Add(_headerText, new Pill(60, _headerAwardsList.container));
        _userBlock.Add(_fadeUp, _fadeDown, _banner.In(Anchor.Fill, new(Left, 0, 0, 0)));
        Rect.Size = new(Width, UserHeight);
        Children = [_headerBlock.In(Anchor.Fill, new(Left, 6, 0, 8)), _userBlock.In(Anchor.Fill)];
    }

    public bool isMe { get; private set; }

    public void SetData(EventLeaderboardsRenderer.LeaderboardCellData data)
    {
        bool isHeader = data.Type == EventLeaderboardsRenderer.CellType.Header;
        isMe = !isHeader && data.User!.playerId == Profile.current?.id;
        _headerBlock.Object.Active = isHeader;
        _userBlock.Object.Active = !isHeader;
        Rect.PreferredHeight = isHeader ? HeaderHeight : UserHeight;
        SetFade(fadeVisible: false, up: false);
        if (isHeader)
        {
            _headerText.Localized(data.Header);
            _headerAwardsList.SetData(data.LeaderboardAward!.Awards);
        }
        else
            _banner.SetData(data.User!, isMe, data.Offset, data.ScoreSprite);
    }

    /// <summary>Shows or hides a background that covers the other rows of the list. Used for the copy of the player's row at the edge of the list.</summary>
    /// <param name="up">Whether the copy is at the upper edge of the list, not at the lower one.</param>
    public void SetFade(bool fadeVisible, bool up)
    {
        _fadeUp.Object.Active = fadeVisible && up;
        _fadeDown.Object.Active = fadeVisible && !up;
    }

    /// <summary>Creates the background for the copy of the player's row. It hides the rows behind the copy, and ends in a soft edge towards the list.</summary>
    static Panel Veil(bool isUp)
    {
        var edge = LeaderboardOwnRow.Edge(isUp);
        edge.Rect.Anchor = isUp ? Anchor.FillBottom : Anchor.FillTop;
        edge.Rect.Position = new(0, isUp ? -LeaderboardOwnRow.EdgeHeight : LeaderboardOwnRow.EdgeHeight);
        var sky = new Image { Color = isUp ? SkyShape.Top : SkyShape.Bottom, TakesPointers = false };
        return new Panel { Children = [sky.In(Anchor.Fill), edge] }.In(Anchor.Fill, new(0, -20, 0, -20));
    }
}
