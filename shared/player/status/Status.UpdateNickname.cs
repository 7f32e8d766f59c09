namespace Corvane.Modules;

public sealed partial class Status
{
    /// <summary>Changes the player's name and avatar. The server accepts any name, so the client must check it.</summary>
    public sealed class UpdateNickname : Request
    {
        public string? nickname;

        /// <summary>The new avatar. Ignored if it isn't available to the player.</summary>
        public ItemId avatarId;

        public bool showAvatar;

        protected override void Process(Status status)
        {
            if (Inventory.InstanceReadonly.GetAvailableAvatars().Any(avatar => avatar.itemId == avatarId))
            {
                var before = status.avatarId;
                status.avatarId = avatarId;
                AnalyticsEvent.ChangeAvatar(avatarId, before).ServerTrack();
            }
            // Don't store the default name if the player only confirms it, so that it still follows the language.
            if (nickname != status.nickname)
                status.nickname = nickname;
            status.showAvatar = showAvatar;
            DispatchServerEvent(new ChangeNicknameOrAvatarEvent());
        }
    }

    /// <summary>Raised when the player's name or avatar may have changed.</summary>
    public readonly record struct ChangeNicknameOrAvatarEvent : IServerEvent;
}
