namespace Corvane.Gui.Events;

/// <summary>A player's avatar, with name and score.</summary>
public sealed class LeaderboardAvatarView : UIComponent
{
    const float Width = 240;

    readonly LeaderboardFace _playerAvatar = new(radius: 62, rim: 6, hasShadow: true);
    readonly Amount _playerRatingText = new("trophy", "", 30);
    readonly Label _playerNameText = Lettering.Plain("", 28).Shrinking(20);

    public LeaderboardAvatarView()
    {
        // Names are typed by other players, so they must not be read as markup.
        _playerNameText.HasTags = false;
        Rect.Size = new(Width, 218);
        this.Add(
            _playerAvatar.Around(Width / 2, 64),
            _playerNameText.Around(Width / 2, 150, Width, 40),
            new Pill(46, _playerRatingText) { Color = Palette.Butter }.Around(Width / 2, 194));
    }

    /// <summary>Shows a player. Completes when the avatar's picture is visible.</summary>
    public Task Setup(TLEPlayerRank<TLEPlayerInfo> player)
    {
        _playerRatingText.Text = $"{player.score:N0}";
        _playerNameText.Text = player.payload?.nickname ?? "";
        return _playerAvatar.SetAvatar(player);
    }
}
