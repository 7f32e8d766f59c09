namespace Corvane.Gui.Events;

/// <summary>A player on a leaderboard: a banner with rank, avatar, name and score, pulled by a plane. The player's own banner is longer and golden.</summary>
public sealed class LeaderboardBanner : UIComponent
{
    const float Height = 82;

    /// <summary>The pictures of the first three ranks. All others are numbers.</summary>
    static readonly string[] RateTopSprites = ["goldMedal", "silverMedal", "bronzeMedal"];

    readonly Image _plane = new() { KeepsAspect = true, TakesPointers = false };
    readonly ShapeImage _banner = new() { TakesPointers = false, With = [new Row { Gap = 12, Align = new(0, .5f), Padding = new(24, 0) }] };

    // The contents of the banner, from left to right.

    readonly Panel _rank = new();
    readonly LeaderboardFace _avatar = new(radius: 33, rim: 4);
    readonly Label _name = Lettering.Plain("", 34).Aligned(0).Shrinking(20);
    readonly Panel _rankChange = new();
    readonly Image _scoreIcon = Icons.Image("trophy", 70);
    readonly Label _score = Lettering.Plain("", 36).Aligned(0);

    public LeaderboardBanner()
    {
        // Names are typed by other players, so they must not be read as markup.
        _name.HasTags = false;
        // The pictures show planes that fly to the left.
        _plane.Object.Scale = new(-1, 1, 1);
        // All parts before the score have fixed widths, so that the scores of all players are below each other.
        _banner.Add(_rank.Sized(100, Height), _avatar, _name.Sized(320, 54), _rankChange.Sized(180, 44), _scoreIcon, _score);
        Children = [_banner, _plane];
    }

    /// <param name="player">The player. Ranks begin at 0.</param>
    /// <param name="isMe">Whether this is the player of this game, not an opponent.</param>
    /// <param name="rankChange">The number of ranks that the player has gained. Negative if the player has lost ranks.</param>
    /// <param name="scoreIcon">The icon of the event's points, or null for none.</param>
    public void SetData(TLEPlayerRank<TLEPlayerInfo> player, bool isMe, int rankChange, Sprite? scoreIcon)
    {
        if (isMe)
            ShowBanner(Tone.Honey, width: 1020, "hydroplane1", planeSize: 176);
        else
            ShowBanner(Palette.Card, width: 960, player.rank % 2 == 0 ? "hydroplane2" : "hydroplane3", planeSize: 140);
        _rank.Refill(player.rank < RateTopSprites.Length ? Icons.Image(RateTopSprites[player.rank], 78) : Lettering.Plain($"{player.rank + 1}", 38));
        _avatar.SetAvatar(player).Forget();
        _name.Text = player.payload?.nickname ?? "";
        _rankChange.Refill(rankChange == 0 ? [] : [CreateRankChange(rankChange, hasPlate: isMe)]);
        _scoreIcon.Show(scoreIcon);
        _score.Text = $"{player.score:N0}";
    }

    void ShowBanner(Tone tone, float width, string plane, float planeSize)
    {
        // The length of the rope between banner and plane, and the distance from the top of the banner to the middle of the plane.
        const float rope = 22, planeY = 34;
        _banner.Shape = new BannerShape(tone);
        _banner.Sized(width, Height).In(Anchor.TopLeft);
        _plane.Sprite = App.Assets.Get<Sprite>(plane);
        _plane.Sized(planeSize, planeSize).On(Anchor.TopLeft, width + rope + planeSize / 2, planeY);
        _name.On(tone);
        _score.On(tone);
    }

    /// <summary>Creates a green arrow with the number of ranks gained, or a red one with the number of ranks lost.</summary>
    /// <param name="hasPlate">Whether a white plate is behind them, because they are hard to see on a golden banner.</param>
    static Panel CreateRankChange(int gained, bool hasPlate)
    {
        var (arrow, color, textColor) = gained > 0 ? ("up", Tone.Leaf.Lip, Tone.Leaf.Ink) : ("down", Tone.Berry.Lip, Tone.Berry.Lip);
        return new Panel
        {
            With = [new PlateShape(Palette.White.Fade(hasPlate ? 1 : 0), 22).Drawn(), new Row { Gap = 4, Align = new(.5f) }],
            Children = [new Glyph(arrow, 30) { Color = color }, Lettering.Plain($"{Math.Abs(gained)}", 32, textColor)]
        }.Sized(96, 44).In(Anchor.Left);
    }
}
