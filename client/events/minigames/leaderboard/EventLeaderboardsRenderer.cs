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

    /// <summary>Whether the list must scroll to the player's row, as soon as all rows have their places.</summary>
    bool _needsScroll;

    public EventLeaderboardsRenderer(TitleBoard header)
    {
        _header = header;
        var scroll = new ScrollView
        {
            Vertical = true,
            With = [new TouchArea()],
            Content = _list.container.Rect,
            Changed = _ => UpdateScrollView()
        };
        _listBlock = new() { Children = [scroll.In(Anchor.Fill), _ownRow] };
        Children = [_listBlock.In(Anchor.Fill), LockingBlock];
        this.In(Anchor.Fill);
    }

    public enum CellType
    {
        Header = 0,
        User = 1,
    }

    /// <summary>The text that is shown while there is no leaderboard.</summary>
    public UIComponent LockingBlock { get; } = CreatePlaceholder();

    /// <summary>The player's own row in the list, or null if the player has no rank.</summary>
    public LeaderboardCellView? PlayerCellView => _list.Find(cell => cell.isMe);

    /// <summary>A copy of the player's own row, shown at the edge of the list while the original is scrolled out of view.</summary>
    public LeaderboardCellView PlayerBlock => _ownRow.Copy;

    public IEnumerable<LeaderboardCellView> Lines => _list.Elements;

    public override Task Setup(PromoView.Data data) => Setup(data.promo as IPromoLeaderboard);

    public Task Setup(IPromoLeaderboard? leaderboard)
    {
        _leaderboard = leaderboard;
        // If the tab isn't open yet, OnEnable calls Open later.
        if (Object.IsLive)
            Open();
        return Task.CompletedTask;
    }

    /// <summary>Scrolls to the player's row after the list has been filled.</summary>
    public void LateUpdate()
    {
        if (!_needsScroll)
            return;
        _needsScroll = false;
        if (_list.itemsCount > 0)
            _list.ScrollTo(Math.Max(0, _list.FindIndex(cell => cell.isMe) - LinesBefore));
        Rect.LayoutNow();
        UpdateScrollView();
    }

    /// <summary>Called each time that the player opens the leaderboard's tab.</summary>
    protected override void OnEnable() => Open();

    /// <summary>Shows the leaderboard, or a text if it is empty, and stores that the player has seen it.</summary>
    void Open()
    {
        if (_leaderboard is not { } ranking)
            return;
        var players = ranking.HasLeaderboard ? ranking.Leaderboard?.players ?? [] : [];
        bool isEmpty = players.Length == 0;
        bool isFinal = !ranking.IsActiveTimeRange && !isEmpty;
        _header.Localized(isFinal ? defaultRatingHeader : ranking.EmptyRatingHeader);
        _listBlock.Object.Active = !isEmpty;
        LockingBlock.Object.Active = isEmpty;
        if (isEmpty)
            return;
        Fill([.. GetLines(ranking, players)]);
        // The player has now seen how the ranks have changed. If the tab is opened again, it shows no changes until there is a new leaderboard.
        ranking.SaveLeaderboard();
    }

    void Fill(LeaderboardCellData[] lines)
    {
        _list.SetData(lines);
        if (lines.FirstOrDefault(line => line.User?.playerId == Profile.current!.id) is { } own)
            PlayerBlock.SetData(own);
        _needsScroll = true;
    }

    /// <summary>Returns the players in order, with a heading before the best player of each award. Awards that no player gets are left out.</summary>
    static IEnumerable<LeaderboardCellData> GetLines(IPromoLeaderboard ranking, TLEPlayerRank<TLEPlayerInfo>[] players)
    {
        int block = 0;
        foreach (var player in players)
        {
            // Ranks have no gaps, so at most one award begins at each player.
            if (ranking.GetAward(block) is { } award && player.rank >= award.MinRank)
            {
                yield return new(CellType.Header, LeaderboardAward: award, Header: ranking.GetLeaderboardHeader(block));
                block++;
            }
            yield return new(CellType.User, player, Offset: ranking.RatingOffsetForPlayer(player.playerId), ScoreSprite: ranking.ScoreSprite);
        }
    }

    void UpdateScrollView() => _ownRow.Follow(PlayerCellView);

    static Bubble CreatePlaceholder() =>
        new(Lettering.Sentence("", 34).Localized(NoRanking).Aligned(.5f).WrappedAt(560)) { TailLength = 0, Object = { Active = false } };

    /// <summary>The data of one row: a player with <c>User</c>, <c>Offset</c> and <c>ScoreSprite</c>, or a heading with the other values.</summary>
    /// <param name="Offset">The number of ranks that the player has gained.</param>
    public sealed record LeaderboardCellData(
        CellType Type,
        TLEPlayerRank<TLEPlayerInfo>? User = null,
        EventLeaderboardAward? LeaderboardAward = null,
        int Offset = 0,
        Sprite? ScoreSprite = null,
        LString? Header = null);
}
