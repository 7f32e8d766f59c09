namespace Corvane.Modules;

public sealed partial class Status
{
    /// <summary>Changes how others see the player. What a name may hold is for the client to say.</summary>
    public sealed class UpdateNickname : Request
    {
        public string? nickname;

        /// <summary>Ignored when the player doesn't have it.</summary>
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
            // A player who confirms the name that everybody starts with hasn't chosen one.
            if (nickname != status.nickname)
                status.nickname = nickname;
            status.showAvatar = showAvatar;
            DispatchServerEvent(new ChangeNicknameOrAvatarEvent());
        }
    }

    /// <summary>The player looks different to others.</summary>
    public readonly record struct ChangeNicknameOrAvatarEvent : IServerEvent;
}
