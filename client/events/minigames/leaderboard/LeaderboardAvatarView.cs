namespace Corvane.Gui.Events;

/// <summary>A player's avatar with name and score below it. A <see cref="LeaderboardBubbleView"/> compares two players in this way.</summary>
public sealed class LeaderboardAvatarView : UIComponent
{
    readonly LeaderboardFace _playerAvatar = new(radius: 62, rim: 6, hasShadow: true);
    readonly Label _playerNameText = Lettering.Plain("", 28).Shrinking(20);
    readonly Amount _playerRatingText = new("trophy", "", 30);

    public LeaderboardAvatarView()
    {
        // Names are typed by other players, so they must not be read as markup.
        _playerNameText.HasTags = false;
        Rect.Size = new(240, 218);
        this.Add(
            _playerAvatar.On(Anchor.Top, y: 64),
            _playerNameText.Sized(height: 40).In(Anchor.FillTop, new(0, 130, 0, 0)),
            new Pill(46, _playerRatingText) { Color = Palette.Butter }.On(Anchor.Top, y: 194));
    }

    /// <summary>Shows a player. Completes when the avatar's picture is visible.</summary>
    public Task Setup(TLEPlayerRank<TLEPlayerInfo> player)
    {
        _playerNameText.Text = player.payload?.nickname ?? "";
        _playerRatingText.Text = $"{player.score:N0}";
        return _playerAvatar.SetAvatar(player);
    }
}
