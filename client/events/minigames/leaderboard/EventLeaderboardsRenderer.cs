using Corvane.Events;

namespace Corvane.Gui.Events;

/// <summary>The leaderboard of an event, with a heading for each award. The player's own row always stays visible.</summary>
public sealed class EventLeaderboardsRenderer : PromoBlockRenderer, ILateUpdate
{
    /// <summary>The number of rows that are visible above the player's own row when the list opens.</summary>
    const int LinesBefore = 2;

    static readonly Lkey defaultRatingHeader = "Competition results";
    static readonly Lkey NoRanking = "Nobody is here yet. Reach your first reward, and you'll be on the list!";

    readonly SimpleList<LeaderboardCellView, LeaderboardCellData> _list =
        new(() => new()) { container = new Panel { With = [new Column { Padding = new(0, 12, 0, 16) }] } };
    readonly LeaderboardOwnRow _ownRow = new();
    readonly Panel _listBlock;
    readonly TitleBoard _header;
    IPromoLeaderboard? _leaderboard;

    /// <summary>The index of the row to which the list must scroll, as soon as all rows have their places. Null if the list needn't scroll.</summary>
    int? _scrollTarget;

    /// <param name="header">The title of the window. It says whether the ranks are final.</param>
    public EventLeaderboardsRenderer(TitleBoard header)
    {
        _header = header;
        var scroll = new ScrollView { Vertical = true, With = [new TouchArea()], Content = _list.container.Rect, Changed = _ => UpdateScrollView() };
        _listBlock = new() { Children = [scroll.In(Anchor.Fill), _ownRow.In(Anchor.Fill)] };
        Children = [_listBlock.In(Anchor.Fill), LockingBlock];
        this.In(Anchor.Fill);
    }

    public enum CellType { Header, User }

    /// <summary>The text that is shown while there is no leaderboard.</summary>
    public UIComponent LockingBlock { get; } =
        new Bubble(Lettering.Sentence("", 34).Localized(NoRanking).Aligned(.5f).WrappedAt(560)) { TailLength = 0, Object = { Active = false } };

    /// <summary>The player's own row in the list, or null if the player has no rank.</summary>
    public LeaderboardCellView? PlayerCellView { get; private set; }

    /// <summary>A copy of the player's own row, shown at the edge of the list while the original is scrolled out of view.</summary>
    public LeaderboardCellView PlayerBlock => _ownRow.Copy;

    public IEnumerable<LeaderboardCellView> Lines => _list.Elements;

    public override Task Setup(PromoView.Data data) => Setup(data.promo as IPromoLeaderboard);

    public Task Setup(IPromoLeaderboard? leaderboard)
    {
        _leaderboard = leaderboard;
        // If the tab isn't open yet, OnEnable shows the leaderboard later.
        if (Object.IsLive)
            ShowAndMarkSeen();
        return Task.CompletedTask;
    }

    /// <summary>Scrolls to the player's row after the list has been filled.</summary>
    public void LateUpdate()
    {
        if (_scrollTarget is not { } row)
            return;
        _scrollTarget = null;
        _list.ScrollTo(row);
        Rect.LayoutNow();
        UpdateScrollView();
    }

    /// <summary>Called each time that the player opens the leaderboard's tab.</summary>
    protected override void OnEnable() => ShowAndMarkSeen();

    /// <summary>Shows the leaderboard, or a text if it is empty.</summary>
    void ShowAndMarkSeen()
    {
        if (_leaderboard is not { } leaderboard)
            return;
        var players = leaderboard.HasLeaderboard ? leaderboard.Leaderboard?.players ?? [] : [];
        bool isEmpty = players.Length == 0;
        bool isFinal = !isEmpty && !leaderboard.IsActiveTimeRange;
        _header.Localized(isFinal ? defaultRatingHeader : leaderboard.EmptyRatingHeader);
        _listBlock.Object.Active = !isEmpty;
        LockingBlock.Object.Active = isEmpty;
        if (isEmpty)
            return;
        Fill([.. GetLines(leaderboard, players)]);
        // The player has now seen how the ranks have changed. If the tab is opened again, it shows no changes until there is a new leaderboard.
        leaderboard.SaveLeaderboard();
    }

    void Fill(LeaderboardCellData[] lines)
    {
        _list.SetData(lines);
        // -1 if the player has no rank.
        int own = _list.FindIndex(cell => cell.isMe);
        PlayerCellView = own < 0 ? null : _list.GetElement(own);
        if (own >= 0)
            PlayerBlock.SetData(lines[own]);
        _scrollTarget = Math.Max(0, own - LinesBefore);
    }

    /// <summary>Shows the copy of the player's row if the original isn't visible.</summary>
    void UpdateScrollView() => _ownRow.Follow(PlayerCellView);

    /// <summary>Returns the players in order, with a heading before the best player of each award. Awards that no player gets are left out.</summary>
    static IEnumerable<LeaderboardCellData> GetLines(IPromoLeaderboard leaderboard, TLEPlayerRank<TLEPlayerInfo>[] players)
    {
        int awardIndex = 0;
        foreach (var player in players)
        {
            // Ranks have no gaps, so at most one award begins at each player.
            if (leaderboard.GetAward(awardIndex) is { } award && player.rank >= award.MinRank)
            {
                yield return new(CellType.Header, LeaderboardAward: award, Header: leaderboard.GetLeaderboardHeader(awardIndex));
                awardIndex++;
            }
            yield return new(CellType.User, player, leaderboard.RatingOffsetForPlayer(player.playerId), leaderboard.ScoreSprite);
        }
    }

    /// <summary>The data of one row: a player with <c>User</c>, <c>Offset</c> and <c>ScoreSprite</c>, or a heading with the other two values.</summary>
    /// <param name="Offset">The number of ranks that the player has gained.</param>
    public sealed record LeaderboardCellData(
        CellType Type, TLEPlayerRank<TLEPlayerInfo>? User = null, int Offset = 0, Sprite? ScoreSprite = null,
        EventLeaderboardAward? LeaderboardAward = null, LString? Header = null);
}
