using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>The doghouse that players buy for real money. It is a skin that gives rewards for some days.</summary>
static class Doghouse
{
    public static readonly CitySlotSkinData Skin = ContentFiles.Get<CitySlotSkinData>("doghouseRoyal");

    /// <summary>The request for the next reward of the skin.</summary>
    public static SkinReward.Collect CollectReward => new() { sceneId = FarmDogData.Instance.doghouseSlot, skin = Skin };

    /// <summary>Collects a reward of the skin at regular intervals, until there are no more.</summary>
    /// <returns>The number of rewards.</returns>
    public static async Task<int> CollectAllRewards(GamePlayer player, Duration interval)
    {
        int count = 0;
        while (await player.TrySend(CollectReward) == null)
        {
            count++;
            Assert.True(count < 100, "The rewards never end.");
            player.Wait(interval);
        }
        return count;
    }
}
