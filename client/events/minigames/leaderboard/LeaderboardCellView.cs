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
    readonly Panel _headerBlock = new() { With = [new Row { Gap = 22, Align = new(0, .5f) }], Rect = { Anchor = Anchor.Fill, Margins = new(Left, 6, 0, 8) } };
    readonly TitleBoard _headerText = new("", 32, 190);
    readonly ItemStackList _headerAwardsList = new(() => new ItemStackView(54)) { container = new Panel { With = [new Row { Gap = 22, Align = new(.5f) }] } };
    readonly Panel _userBlock = new() { Rect = { Anchor = Anchor.Fill, Margins = 0 } };
    readonly ShapeImage _banner = new() { TakesPointers = false };
    readonly Label _rateText = Lettering.Plain("", 38), _scoreText = Lettering.Plain("", 36), _userNameText = Lettering.Plain("", 34);
    readonly Image _rateImage = Icons.Image(RateTopSprites[0], 78),
        _avatarImage = new() { KeepsAspect = true, TakesPointers = false },
        _scoreImage = Icons.Image("trophy", 70),
        _plane = Icons.Image("hydroplane2", 140);
    readonly ShapeImage _rateChangePlate = new() { Shape = new PlateShape(Palette.White, 22), TakesPointers = false };
    readonly Panel _rateChangeBlock = new();
    readonly Glyph _rateChange = new("up", 30);
    readonly Label _rateChangeText = Lettering.Plain("", 32);
    readonly Panel _fadeUp = Veil(isUp: true), _fadeDown = Veil(isUp: false);

    public LeaderboardCellView()
    {
        _headerBlock.Add(_headerText, new Pill(60, _headerAwardsList.container));
        // Names are typed by other players, so they must not be read as markup.
        _userNameText.HasTags = false;
        (_userNameText.Align, _userNameText.MinFontSize) = (new(0, .5f), 20);
        _scoreText.Align = new(0, .5f);
        _plane.Object.Scale = new(-1, 1, 1);
        _rateChangeBlock.Add(_rateChangePlate.Around(48, 22, 96, 44), _rateChange.Around(32, 22), _rateChangeText.Around(66, 22));
        _banner.Add(
            _rateImage.Around(74, 40),
            _rateText.Around(74, 42),
            new ShapeImage { Shape = new PlateShape(Color.Hex(0xCFE8F7), 33) { Rim = (Palette.White, 4) }, TakesPointers = false }.Around(166, 41, 66, 66),
            _avatarImage.Around(166, 41, 70, 70),
            _userNameText.At(224, 14, 320, 54),
            _rateChangeBlock.At(556, 20, 96, 44),
            _scoreImage.Around(772, 40),
            _scoreText.At(814, 14, 180, 54));
        _userBlock.Add(_fadeUp, _fadeDown, _banner, _plane);
        Rect.Size = new(Width, UserHeight);
        Children = [_headerBlock, _userBlock];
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
        _banner.At(Left, 0, width, BannerHeight);
        _plane.Sprite = App.Assets.Get<Sprite>(isMe ? "hydroplane1" : user.rank % 2 == 0 ? "hydroplane2" : "hydroplane3");
        _plane.Around(Left + width + (isMe ? 110 : 92), 34, isMe ? 176 : 140, isMe ? 176 : 140);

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

    /// <summary>Creates the background for the copy of the player's row at the edge of the list. The background hides the rows behind the copy.</summary>
    /// <param name="isUp">True for the upper edge of the list, false for the lower one.</param>
    static Panel Veil(bool isUp)
    {
        var veil = new Panel { Rect = { Anchor = Anchor.Fill, Margins = new(0, -20, 0, -20) } };
        var edge = EventLeaderboardsRenderer.Edge(isUp);
        edge.Rect.Anchor = isUp ? Anchor.FillBottom : Anchor.FillTop;
        edge.Rect.Position = new(0, isUp ? -34 : 34);
        veil.Add(new Image { Color = isUp ? SkyShape.Top : SkyShape.Bottom, TakesPointers = false, Rect = { Anchor = Anchor.Fill, Margins = 0 } }, edge);
        return veil;
    }
}
