using Corvane.Events;
using Corvane.Kit;

namespace Corvane.Gui.Events;

/// <summary>The leaderboard of an event, with a heading for each award. The player's own row always stays visible.</summary>
public sealed class EventLeaderboardsRenderer : PromoBlockRenderer, ILateUpdate
{
    /// <summary>The number of rows that are visible above the player's own row when the list opens.</summary>
    const int LinesBefore = 2;

    /// <summary>The height of the soft edges of the list, in UI units.</summary>
    internal const float EdgeHeight = 34;

    /// <summary>A soft edge fades out while less than this height of the player's row is still inside the list, in UI units.</summary>
    const float EdgeFadeHeight = 50;

    static readonly Lkey defaultRatingHeader = "Competition results";
    static readonly Lkey NoRanking = "Nobody is here yet. Reach your first reward, and you'll be on the list!";

    readonly SimpleList<LeaderboardCellView, LeaderboardCellData> _list =
        new(() => new()) { container = new Panel { With = [new Column { Padding = new(0, 12, 0, 16) }] } };
    readonly ScrollView _listScrollRect;
    readonly Image _topEdge = Edge(isTop: true), _bottomEdge = Edge(isTop: false);
    readonly Panel _listBlock;
    readonly TitleBoard _header;
    IPromoLeaderboard? _leaderboard;

    /// <summary>Whether the list must scroll to the player's row, as soon as all rows have their places.</summary>
    bool _needsScroll;

    /// <param name="header">The board that shows the leaderboard's title.</param>
    public EventLeaderboardsRenderer(TitleBoard header)
    {
        _header = header;
        _listScrollRect = new()
        {
            Vertical = true,
            With = [new TouchArea()],
            Content = _list.container.Rect,
            Changed = _ => UpdateScrollView()
        };
        _listBlock = new() { Children = [_listScrollRect.In(Anchor.Fill), PlayerBlock, _topEdge, _bottomEdge] };
        Children = [_listBlock.In(Anchor.Fill), LockingBlock];
        this.In(Anchor.Fill);
    }

    /// <summary>The text that is shown while there is no leaderboard.</summary>
    public UIComponent LockingBlock { get; } = CreatePlaceholder();

    /// <summary>The player's own row in the list, or null if the player has no rank.</summary>
    public LeaderboardCellView? PlayerCellView => _list.Find(cell => cell.isMe);

    /// <summary>A copy of the player's own row, shown at the edge of the list while the original is scrolled out of view.</summary>
    public LeaderboardCellView PlayerBlock { get; } = new();

    public IEnumerable<LeaderboardCellView> Lines => _list.Elements;

    public override Task Setup(PromoView.Data data) => Setup(data.promo as IPromoLeaderboard);

    public Task Setup(IPromoLeaderboard? leaderboard)
    {
        _leaderboard = leaderboard;
        if (Object.IsLive)
            Fill();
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

    protected override void OnEnable()
    {
        base.OnEnable();
        Fill();
    }

    /// <summary>Shows the leaderboard, or a text if it is empty. Runs each time that the player opens the leaderboard's tab.</summary>
    void Fill()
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

        LeaderboardCellData[] lines = [.. GetLines(ranking, players)];
        _list.SetData(lines);
        if (lines.FirstOrDefault(line => line.User?.playerId == Profile.current!.id) is { } own)
            PlayerBlock.SetData(own);
        // The player has now seen how the ranks have changed. If the tab is opened again, it shows no changes until there is a new leaderboard.
        ranking.SaveLeaderboard();
        _needsScroll = true;
    }

    /// <summary>Returns the players in order, with a heading before the best player of each award. Awards that no player gets are left out.</summary>
    static IEnumerable<LeaderboardCellData> GetLines(IPromoLeaderboard ranking, TLEPlayerRank<TLEPlayerInfo>[] players)
    {
        int block = 0;
        foreach (var player in players)
        {
            // Ranks have no gaps, so at most one award begins at each player.
            if (ranking.AwardData.leaderboardAwards.At(block) is { } award && player.rank >= award.MinRank)
            {
                yield return new(LeaderboardAward: award, Header: ranking.AwardData.GetHeader(block));
                block++;
            }
            yield return new(player, Offset: ranking.RatingOffsetForPlayer(player.playerId), ScoreSprite: ranking.ScoreSprite);
        }
    }

    /// <summary>Shows the copy of the player's row at the upper or lower edge of the list while the original is scrolled out of view.</summary>
    void UpdateScrollView()
    {
        if (PlayerCellView is not { } own)
        {
            PlayerBlock.Object.Active = false;
            return;
        }
        var view = _listScrollRect.Rect.Local;
        var line = own.Rect.In(_listScrollRect.Rect);
        // When the row leaves the list, its copy appears, which has a soft edge of its own. So the edge of the list fades out there.
        _topEdge.Color = Color.White.Fade(EdgeOpacity(heightInside: view.Top - line.Y));
        _bottomEdge.Color = Color.White.Fade(EdgeOpacity(heightInside: line.Top - view.Y));

        bool isCutOff = line.Top > view.Top || line.Y < view.Y;
        bool isUp = line.Top > view.Center.Y;
        PlayerBlock.Object.Active = isCutOff;
        PlayerBlock.SetFade(isCutOff, isUp);
        PlayerBlock.Rect.Anchor = isUp ? Anchor.Top : Anchor.Bottom;
        PlayerBlock.Rect.Position = new(0, isUp ? -20 : 14);
    }

    /// <summary>Returns the opacity of a soft edge of the list.</summary>
    /// <param name="heightInside">The distance from the edge to the far side of the player's row. Negative if the row has left the list there.</param>
    static float EdgeOpacity(float heightInside) => MathUtils.SmoothStep(heightInside / EdgeFadeHeight);

    static Bubble CreatePlaceholder()
    {
        var words = Lettering.Sentence("", 34).Localized(NoRanking);
        words.Align = new(.5f);
        words.MaxWidth = 560;
        return new(words) { TailLength = 0, Object = { Active = false } };
    }

    /// <summary>Creates a soft edge for the list. It hides rows behind the colour of the sky at the top, or of the water at the bottom.</summary>
    internal static Image Edge(bool isTop)
    {
        var color = isTop ? SkyShape.Top : SkyShape.Bottom;
        return new()
        {
            TakesPointers = false,
            With = [new GradientGraphic(new((0, isTop ? color.Fade(0) : color), (1, isTop ? color : color.Fade(0))))],
            Rect = { Anchor = isTop ? Anchor.FillTop : Anchor.FillBottom, Size = new(0, EdgeHeight) },
        };
    }

    /// <summary>The data of one row: a player or a heading.</summary>
    /// <param name="User">The player, or null for a heading.</param>
    /// <param name="LeaderboardAward">The award of the players below the heading.</param>
    /// <param name="Offset">The number of ranks that the player has gained.</param>
    public sealed record LeaderboardCellData(
        TLEPlayerRank<TLEPlayerInfo>? User = null,
        EventLeaderboardAward? LeaderboardAward = null,
        int Offset = 0,
        Sprite? ScoreSprite = null,
        LString? Header = null);
}
