namespace Corvane.Tests;

/// <summary>Creates players who take part in an event with games, such as the river race.</summary>
static class EventPlayer
{
    /// <summary>Creates a player with more than 100 diamonds, one hour after the start of the event.</summary>
    public static async Task<GamePlayer> Create(TLEEventData data)
    {
        var player = await GamePlayer.Create();
        player.MoveTo(player.Ask(() => data.NearestSchedule).startTime + Duration.Hours(1));
        await player.Play(new TestRequests.SetLevel { level = data.level });
        await player.Give(ItemStack.Cash(100));
        await player.StartPromotion(data);
        return player;
    }
}
