namespace Corvane.Gui.Events;

/// <summary>A player's avatar, with name and score.</summary>
public sealed class LeaderboardAvatarView : UIComponent
{
    const float Width = 240;

    readonly NewestLoad _avatars = new();
    readonly Image _playerAvatar = new() { KeepsAspect = true, TakesPointers = false };
    readonly Amount _playerRatingText = new("trophy", "", 30);
    readonly Label _playerNameText = Lettering.Plain("", 28).Shrinking(20);

    public LeaderboardAvatarView()
    {
        _playerNameText.HasTags = false;
        Rect.Size = new(Width, 218);
        this.Add(
            new ShapeImage
            {
                Shape = new PlateShape(Color.Hex(0xCFE8F7), 62) { Rim = (Palette.White, 6), HasShadow = true },
                TakesPointers = false
            }.Around(Width / 2, 64, 124, 124),
            _playerAvatar.Around(Width / 2, 64, 130, 130),
            _playerNameText.Around(Width / 2, 150, Width, 40),
            new Pill(46, _playerRatingText) { Color = Palette.Butter }.Around(Width / 2, 194));
    }

    public Task Setup(TLEPlayerRank<TLEPlayerInfo> player)
    {
        _playerRatingText.Text = $"{player.score:N0}";
        _playerNameText.Text = player.payload?.nickname ?? "";
        return AvatarUtils.GetAvatarOrFake(player.payload?.avatarId ?? ItemId.None, player.playerId ?? "") is { } picture
            ? _avatars.Show(this, App.Assets.LoadAsync<Sprite>(picture.guid), sprite => _playerAvatar.Show(sprite))
            : Task.CompletedTask;
    }
}
