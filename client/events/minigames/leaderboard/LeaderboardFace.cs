namespace Corvane.Gui.Events;

/// <summary>The avatar of a player on a leaderboard, on a round plate.</summary>
public sealed class LeaderboardFace : UIComponent
{
    readonly NewestLoad _avatars = new();
    readonly Image _avatar = new() { KeepsAspect = true, TakesPointers = false };

    /// <param name="radius">The radius of the plate, in UI units.</param>
    /// <param name="rim">The width of the white rim around the plate, in UI units. The avatar covers half of it.</param>
    public LeaderboardFace(float radius, float rim, bool hasShadow = false)
    {
        var plate = new PlateShape(Color.Hex(0xCFE8F7), radius) { Rim = (Palette.White, rim), HasShadow = hasShadow };
        Rect.Size = new(2 * radius + rim);
        Children = [plate.Drawn().Sized(2 * radius, 2 * radius), _avatar.In(Anchor.Fill)];
    }

    /// <summary>Shows a player's avatar. Completes when its picture is visible.</summary>
    public Task SetAvatar(TLEPlayerRank<TLEPlayerInfo> player) =>
        AvatarUtils.GetAvatarOrFake(player.payload?.avatarId ?? ItemId.None, player.playerId ?? "") is { } picture
            ? _avatars.Show(this, App.Assets.LoadAsync<Sprite>(picture.guid), _avatar.Show)
            : Task.CompletedTask;
}
