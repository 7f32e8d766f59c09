using Corvane.Kit;

namespace Corvane.Gui.Events;

/// <summary>A row of a leaderboard: a player, drawn as a plane that pulls a banner, or the heading of an award.</summary>
public sealed class LeaderboardCellView : UIComponent, IDataView<EventLeaderboardsRenderer.LeaderboardCellData>
{
    public const float Width = 1306;

    const float HeaderHeight = 78, UserHeight = 92, Left = 36, BannerHeight = 82, BannerWidth = 960, OwnBannerWidth = 1020;

    /// <summary>The medals of the first ranks.</summary>
    static readonly string[] RateTopSprites = ["goldMedal", "silverMedal", "bronzeMedal"];

    readonly NewestLoad _avatars = new();
    readonly Row _headerBlock = new() { Gap = 22, Align = new(0, .5f) };
    readonly TitleBoard _headerText = new("", 32, 190);
    readonly ItemStackList _headerAwardsList = new(() => new ItemStackView(54)) { container = new Row { Gap = 22, Align = new(.5f) } };
    readonly Panel _userBlock = new();
    readonly ShapeImage _banner = new() { TakesPointers = false, With = [new Row { Gap = 12, Align = new(0, .5f), Padding = new(24, 0) }] };
    readonly Label _rateText = Lettering.Plain("", 38), _scoreText = Lettering.Plain("", 36), _userNameText = Lettering.Plain("", 34);
    readonly Image _rateImage = Icons.Image(RateTopSprites[0], 78),
        _avatarImage = new() { KeepsAspect = true, TakesPointers = false },
        _scoreImage = Icons.Image("trophy", 70),
        _plane = Icons.Image("hydroplane2", 140);
    readonly ShapeImage _rateChangePlate = new PlateShape(Palette.White, 22).Drawn();
    readonly Row _rateChangeBlock = new() { Gap = 4, Align = new(.5f) };
    readonly Glyph _rateChange = new("up", 30);
    readonly Label _rateChangeText = Lettering.Plain("", 32);
    readonly Panel _fadeUp = Veil(isUp: true), _fadeDown = Veil(isUp: false);

    public LeaderboardCellView()
    {
        _headerBlock.Add(_headerText, new Pill(60, _headerAwardsList.container));
        // Names are typed by other players, so they must not be read as markup.
        _userNameText.HasTags = false;
        _userNameText.Align = new(0, .5f);
        _userNameText.MinFontSize = 20;
        _plane.Object.Scale = new(-1, 1, 1);
        _rateChangePlate.Rect.IgnoresLayout = true;
        _rateChangeBlock.Add(_rateChangePlate.In(Anchor.Fill), _rateChange, _rateChangeText);
        _banner.Add(
            new Panel { Children = [_rateImage, _rateText] }.Sized(100, BannerHeight),
            new Panel { Children = [AvatarDisc(), _avatarImage.Sized(70, 70)] }.Sized(70, 70),
            _userNameText.Sized(320, 54),
            // The place stays free if the rank hasn't changed, so that all scores are below each other.
            new Panel { Children = [_rateChangeBlock.Sized(96, 44).In(Anchor.Left)] }.Sized(180, 44),
            _scoreImage,
            _scoreText);
        _userBlock.Add(_fadeUp, _fadeDown, _banner, _plane);
        Rect.Size = new(Width, UserHeight);
        Children = [_headerBlock.In(Anchor.Fill, new(Left, 6, 0, 8)), _userBlock.In(Anchor.Fill)];
    }

    /// <summary>Whether this is the player's own row.</summary>
    public bool isMe { get; private set; }

    public void SetData(EventLeaderboardsRenderer.LeaderboardCellData data)
    {
        bool isHeader = data.Type == EventLeaderboardsRenderer.CellType.Header;
        isMe = false;
        _headerBlock.Object.Active = isHeader;
        _userBlock.Object.Active = !isHeader;
        Rect.PreferredHeight = isHeader ? HeaderHeight : UserHeight;
        SetFade(false, false);
        if (isHeader)
        {
            _headerText.Localized(data.Header);
            _headerAwardsList.SetData(data.LeaderboardAward!.Awards);
        }
        else
            SetUser(data.User!, data);
    }

    /// <summary>Shows or hides a background that covers the other rows of the list. Used for the copy of the player's row at the edge of the list.</summary>
    /// <param name="fadeVisible">Whether the background is visible.</param>
    /// <param name="up">Whether the copy is at the upper edge of the list, not at the lower one.</param>
    public void SetFade(bool fadeVisible, bool up)
    {
        _fadeUp.Object.Active = fadeVisible && up;
        _fadeDown.Object.Active = fadeVisible && !up;
    }

    void SetUser(TLEPlayerRank<TLEPlayerInfo> user, EventLeaderboardsRenderer.LeaderboardCellData data)
    {
        isMe = user.playerId == Profile.current?.id;
        var tone = isMe ? Tone.Honey : Palette.Card;
        float width = isMe ? OwnBannerWidth : BannerWidth;
        _banner.Shape = new BannerShape(tone);
        _banner.Sized(width, BannerHeight).In(Anchor.TopLeft, new(Left, 0, 0, 0));
        _plane.Sprite = App.Assets.Get<Sprite>(isMe ? "hydroplane1" : user.rank % 2 == 0 ? "hydroplane2" : "hydroplane3");
        float planeSize = isMe ? 176 : 140;
        _plane.Sized(planeSize, planeSize).On(Anchor.TopLeft, Left + width + planeSize / 2 + 22, 34);

        bool isTop = user.rank < RateTopSprites.Length;
        _rateImage.Object.Active = isTop;
        _rateText.Object.Active = !isTop;
        _rateText.Text = $"{user.rank + 1}";
        if (isTop)
            _rateImage.Sprite = App.Assets.Get<Sprite>(RateTopSprites[user.rank]);
        _userNameText.Text = user.payload?.nickname ?? "";
        _userNameText.On(tone);
        _scoreImage.Show(data.ScoreSprite);
        _scoreText.Text = $"{user.score:N0}";
        _scoreText.On(tone);
        SetRateChange(data.Offset);
        SetAvatar(user.payload?.avatarId ?? ItemId.None, user.playerId ?? "").Forget();
    }

    void SetRateChange(int rankChange)
    {
        _rateChangeBlock.Object.Active = rankChange != 0;
        _rateChangePlate.Object.Active = isMe;
        _rateChange.Name = rankChange > 0 ? "up" : "down";
        _rateChange.Color = rankChange > 0 ? Tone.Leaf.Lip : Tone.Berry.Lip;
        _rateChangeText.Text = $"{Math.Abs(rankChange)}";
        _rateChangeText.Color = rankChange > 0 ? Tone.Leaf.Ink : Tone.Berry.Lip;
    }

    Task SetAvatar(ItemId avatarId, string playerId) => AvatarUtils.GetAvatarOrFake(avatarId, playerId) is { } picture
        ? _avatars.Show(this, App.Assets.LoadAsync<Sprite>(picture.guid), sprite => _avatarImage.Show(sprite))
        : Task.CompletedTask;

    static ShapeImage AvatarDisc() => (new PlateShape(Color.Hex(0xCFE8F7), 33) { Rim = (Palette.White, 4) }).Drawn().Sized(66, 66);

    /// <summary>Creates the background for the copy of the player's row at the edge of the list. The background hides the rows behind the copy.</summary>
    /// <param name="isUp">True for the upper edge of the list, false for the lower one.</param>
    static Panel Veil(bool isUp)
    {
        var edge = EventLeaderboardsRenderer.Edge(isUp);
        edge.Rect.Anchor = isUp ? Anchor.FillBottom : Anchor.FillTop;
        edge.Rect.Position = new(0, isUp ? -34 : 34);
        var sky = new Image { Color = isUp ? SkyShape.Top : SkyShape.Bottom, TakesPointers = false };
        return new Panel { Children = [sky.In(Anchor.Fill), edge] }.In(Anchor.Fill, new(0, -20, 0, -20));
    }
}
