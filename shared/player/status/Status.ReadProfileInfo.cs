/*
 * Copies a few values from a profile's Status and Inventory into one flat, serialisable result,
 * without changing the profile.
 */
namespace Corvane.Modules;

public sealed partial class Status
{
    /// <summary>Reads a summary of a profile, for a player who has to choose between two profiles.</summary>
    public sealed class ReadProfileInfo : ReadonlyCommand<ProfileInfo>
    {
        protected override void Process(ServerProfile profile, ProfileInfo result)
        {
            // Both modules come from the profile passed in, not from the current one, because the
            // player compares two profiles and only one of them can be current.
            var status = From(profile);
            result.nickname = status.nickname;
            result.avatar = status.avatarId;
            result.lastAuth = status.lastAuth;

            var inventory = Inventory.From(profile);
            result.level = inventory.level;
            result.money = inventory.money;
            result.cash = inventory.cash;
        }
    }

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class ProfileInfo
    {
        public string? nickname;
        public ItemId avatar;
        public int level;
        public int money;
        public int cash;
        public Timestamp lastAuth;
    }
}
