using Corvane.Modules;

namespace Corvane;

// The name, avatar and level that others see on the leaderboard. They are sent when the player joins it, and again when they change.
public abstract partial class TLEEventPromoProgress
{
    public static TLEPlayerInfo GetPlayerInfo(Profile profile)
    {
        var status = Status.From(profile);
        return new() { nickname = status.nickname, level = Inventory.From(profile).level, avatarId = status.avatarId };
    }

    /// <summary>Creates the name and level that are shown for a player whose data is missing.</summary>
    public static TLEPlayerInfo CreateFakeInfo() => new() { nickname = "Unknown Player", level = 10 };

    /// <summary>Returns whether a request has changed the name, avatar or level that others see on the leaderboard.</summary>
    /// <param name="events">The server events that the request has raised.</param>
    public static bool IsPlayerInfoInvalidate(IReadOnlyCollection<IServerEvent> events) =>
        events.HasEvent<Inventory.LevelUpEvent>() || events.HasEvent<Status.ChangeNicknameOrAvatarEvent>();

    /// <summary>Updates the player's name, avatar and level on the leaderboard if they have changed. The save doesn't wait for the update.</summary>
    public virtual Task OnAfterProfileSave(ServerProfile profile)
    {
        if (HasLeaderboard && profile.time < EndTime && IsPlayerInfoInvalidate(profile.Events))
            _ = Refresh(profile.GetExtender<TLERuntimeExtender>(), Leaderboard!, GetPlayerInfo(profile));
        return Task.CompletedTask;
    }

    public virtual Task OnFailedProfileSave() => Task.CompletedTask;

    static async Task Refresh(TLERuntimeExtender service, string leaderboard, TLEPlayerInfo info)
    {
        try
        {
            await service.SetPlayerData(leaderboard, info);
        }
        catch (Exception exception)
        {
            Logger.Current.LogException(exception);
        }
    }
}
