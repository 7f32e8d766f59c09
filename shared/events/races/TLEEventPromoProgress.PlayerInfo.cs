using Corvane.Modules;

namespace Corvane;

// The name, avatar and level that others see on the leaderboard of a time-limited event (TLE). They are sent when the player joins it, and after each change.
public abstract partial class TLEEventPromoProgress
{
    public static TLEPlayerInfo GetPlayerInfo(Profile profile)
    {
        var status = Status.From(profile);
        return new() { nickname = status.nickname, level = Inventory.From(profile).level, avatarId = status.avatarId };
    }

    /// <summary>Creates a placeholder for players about whom the leaderboard has stored nothing.</summary>
    public static TLEPlayerInfo CreateFakeInfo() => new() { nickname = "Unknown Player", level = 10 };

    /// <summary>Returns whether a request has changed the name, avatar or level that others see on the leaderboard.</summary>
    /// <param name="events">The server events that the request has raised.</param>
    public static bool IsPlayerInfoInvalidate(IReadOnlyCollection<IServerEvent> events) =>
        events.HasEvent<Inventory.LevelUpEvent>() || events.HasEvent<Status.ChangeNicknameOrAvatarEvent>();

    /// <summary>Sends the player's name, avatar and level to the leaderboard if the request has changed them.</summary>
    /// <remarks>Called after every save, whether or not it has succeeded. The leaderboard only displays these values.</remarks>
    public virtual Task OnAfterProfileSave(ServerProfile profile)
    {
        if (HasLeaderboard && profile.time < EndTime && IsPlayerInfoInvalidate(profile.Events))
        {
            // Isn't awaited, so that a slow service doesn't delay the save.
            _ = SendPlayerInfo(profile.GetExtender<TLERuntimeExtender>(), Leaderboard!, GetPlayerInfo(profile));
        }
        return Task.CompletedTask;
    }

    /// <summary>Does nothing, because <see cref="OnAfterProfileSave"/> is called after a failed save, too.</summary>
    public virtual Task OnFailedProfileSave() => Task.CompletedTask;

    /// <summary>Sends the player's data to the leaderboard. Errors are only logged: others then see the old data until the next change.</summary>
    static async Task SendPlayerInfo(TLERuntimeExtender service, string leaderboard, TLEPlayerInfo info)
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
