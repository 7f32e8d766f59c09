namespace Corvane.Gui.Events;

/// <summary>A player on a leaderboard: a banner with rank, avatar, name and score, pulled by a plane. The player's own banner is longer and golden.</summary>
public sealed class LeaderboardBanner : UIComponent
{
    const float Height = 82, Width = 960, OwnWidth = 1020, PlaneSize = 140, OwnPlaneSize = 176;

    /// <summary>The distance from the banner to the plane, and from the top of the banner to the middle of the plane, in UI units.</summary>
    const float Rope = 22, PlaneY = 34;
    static readonly string[] RateTopSprites = ["goldMedal", "silverMedal", "bronzeMedal"];
    readonly NewestLoad _avatars = new();
    readonly ShapeImage _banner = new() { TakesPointers = false, With = [new Row { Gap = 12, Align = new(0, .5f), Padding = new(24, 0) }] };
    readonly Label _rank = Lettering.Plain("", 38), _score = Lettering.Plain("", 36).Aligned(0), _name = Lettering.Plain("", 34).Aligned(0).Shrinking(20);
    readonly Image _medal = Icons.Image(RateTopSprites[0], 78),
        _avatar = new() { KeepsAspect = true, TakesPointers = false },
        _scoreIcon = Icons.Image("trophy", 70),
        _plane = Icons.Image("hydroplane2", PlaneSize);
    readonly ShapeImage _changePlate = new PlateShape(Palette.White, 22).Drawn();
    readonly Row _change = new() { Gap = 4, Align = new(.5f) };
    readonly Glyph _changeArrow = new("up", 30);
    readonly Label _changeText = Lettering.Plain("", 32);

    public LeaderboardBanner()
    {
        // Names are typed by other players, so they must not be read as markup.
        _name.HasTags = false;
        // The picture shows a plane that flies to the left.
        _plane.Object.Scale = new(-1, 1, 1);
        _changePlate.Rect.IgnoresLayout = true;
        _change.Add(_changePlate.In(Anchor.Fill), _changeArrow, _changeText);
        var disc = (new PlateShape(Color.Hex(0xCFE8F7), 33) { Rim = (Palette.White, 4) }).Drawn();
        _banner.Add(
            new Panel { Children = [_medal, _rank] }.Sized(100, Height),
            new Panel { Children = [disc.Sized(66, 66), _avatar.Sized(70, 70)] }.Sized(70, 70),
            _name.Sized(320, 54),
            // The place stays free if the rank hasn't changed, so that all scores are below each other.
            new Panel { Children = [_change.Sized(96, 44).In(Anchor.Left)] }.Sized(180, 44),
            _scoreIcon,
            _score);
        Children = [_banner, _plane];
    }

    /// <param name="player">The player. Ranks begin at 0.</param>
    /// <param name="rankChange">The number of ranks that the player has gained. Negative if the player has lost ranks.</param>
    public void SetData(TLEPlayerRank<TLEPlayerInfo> player, bool isMe, int rankChange, Sprite? scoreIcon)
    {
        var tone = isMe ? Tone.Honey : Palette.Card;
        float width = isMe ? OwnWidth : Width, planeSize = isMe ? OwnPlaneSize : PlaneSize;
        _banner.Shape = new BannerShape(tone);
        _banner.Sized(width, Height).In(Anchor.TopLeft);
        _plane.Sprite = App.Assets.Get<Sprite>(isMe ? "hydroplane1" : player.rank % 2 == 0 ? "hydroplane2" : "hydroplane3");
        _plane.Sized(planeSize, planeSize).On(Anchor.TopLeft, width + planeSize / 2 + Rope, PlaneY);

        bool hasMedal = player.rank < RateTopSprites.Length;
        _medal.Object.Active = hasMedal;
        _rank.Object.Active = !hasMedal;
        _rank.Text = $"{player.rank + 1}";
        if (hasMedal)
            _medal.Sprite = App.Assets.Get<Sprite>(RateTopSprites[player.rank]);
        _name.Text = player.payload?.nickname ?? "";
        _name.On(tone);
        _scoreIcon.Show(scoreIcon);
        _score.Text = $"{player.score:N0}";
        _score.On(tone);
        SetRankChange(rankChange, hasPlate: isMe);
        SetAvatar(player.payload?.avatarId ?? ItemId.None, player.playerId ?? "").Forget();
    }

    /// <param name="gained">The number of ranks gained, or lost if negative. 0 hides the block.</param>
    /// <param name="hasPlate">Whether a white plate is behind the number, which is hard to read on a golden banner.</param>
    void SetRankChange(int gained, bool hasPlate)
    {
        bool isUp = gained > 0;
        _change.Object.Active = gained != 0;
        _changePlate.Object.Active = hasPlate;
        _changeArrow.Name = isUp ? "up" : "down";
        _changeArrow.Color = isUp ? Tone.Leaf.Lip : Tone.Berry.Lip;
        _changeText.Text = $"{Math.Abs(gained)}";
        _changeText.Color = isUp ? Tone.Leaf.Ink : Tone.Berry.Lip;
    }

    Task SetAvatar(ItemId avatarId, string playerId) => AvatarUtils.GetAvatarOrFake(avatarId, playerId) is { } picture
        ? _avatars.Show(this, App.Assets.LoadAsync<Sprite>(picture.guid), sprite => _avatar.Show(sprite))
        : Task.CompletedTask;
}
