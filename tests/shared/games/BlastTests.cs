/*
 * Each test creates its own player, sends requests the way the game client would, and then reads
 * the player's state through Ask. Tests about a running round begin with StartRound and use
 * RunOutOfMoves to reach the point where the round can be continued or lost. The energy test
 * starts from CreatePlayer instead, because it needs a player without a round. Expected prices and
 * amounts of moves are read from the configuration, so changing those numbers there doesn't break
 * the tests.
 */
using Corvane.Modules;
using static Corvane.Tests.BlastSteps;

namespace Corvane.Tests;

/// <summary>Checks the rounds of the puzzle in the sorting yard: what they cost, and what happens if the player loses.</summary>
public class BlastTests
{
    static BlastData Config => BlastData.Instance;

    [Fact]
    public async Task RoundWithoutMovesCanBeContinuedForDiamondsOrAVideo()
    {
        var player = await StartRound();
        await player.Refused(new Blast.BuyMoves(), "Enough moves");

        await RunOutOfMoves(player);
        // The reward is empty because the moves go to the level and not to the inventory, so they
        // are checked separately.
        await player.Exchange(new Blast.BuyMoves(), [Config.movesCost[0]], reward: []);
        Assert.Equal(Config.movesBuyAmount, player.Ask(() => Level.moves));

        await RunOutOfMoves(player);
        var video = Config.defeatAdvertisementData!;
        await player.Exchange(new Advertisement.ShowAndTakeReward { data = video }, price: [], reward: []);
        Assert.Equal(video.rewardData.movesCount, player.Ask(() => Level.moves));

        // With moves left, the purchase would be refused anyway. They have to be 0 for the refusal
        // to show that the diamonds are missing.
        await RunOutOfMoves(player);
        await player.Play(new TestRequests.Take { stacks = [ItemStack.Cash(player.Inventory.cash)] });
        await player.Refused(new Blast.BuyMoves());
    }

    [Fact]
    public async Task LostRoundCanBeStartedAgain()
    {
        var player = await StartRound();
        string level = player.Ask(() => Level.data.name);
        await RunOutOfMoves(player);
        // Without this purchase, the count would be 0 all along, and the last check would prove
        // nothing.
        await player.Play(new Blast.BuyMoves());
        await RunOutOfMoves(player);

        var complete = new Blast.Complete();
        await player.Play(complete);
        Assert.Null(complete.GetResult().levelReward);
        Assert.Equal(level, player.Ask(() => Level.data.name));
        Assert.False(player.Ask(() => Level.IsStarted));
        await player.Refused(new Blast.Complete(), "Level not started");

        // The new round counts purchases of moves from 0, so that the game can offer a video again.
        await player.Play(new Blast.Start());
        Assert.Equal(0, player.Ask(() => Level.buyMoves));
    }

    [Fact]
    public async Task PuzzleRoundCostsEnergyWhosePriceRisesUntilTheNextDay()
    {
        var player = await CreatePlayer();
        await player.Play(new TestRequests.Take { stacks = [ItemStack.BlastEnergy(player.Inventory.blastEnergy)] });
        await player.Refused(new Blast.Start());
        Assert.False(player.Ask(() => Level.IsStarted));

        ItemStack[] energy = [ItemStack.BlastEnergy(1)];
        int[] prices = Config.exchange.energyCashCost;
        Assert.Equal(prices[0], GetPrice());
        await player.Play(new Inventory.Buy { stacks = energy });
        Assert.Equal(prices[1], GetPrice());

        // A ticket doesn't raise the price.
        await player.Give(ItemStack.Ticket(BlastData.EnergyTicketId, 1));
        await player.Play(new Inventory.Buy { stacks = energy, useTicket = true });
        // One unit was bought for diamonds and one with the ticket.
        Assert.Equal(2, player.Inventory.blastEnergy);
        Assert.Equal(prices[1], GetPrice());

        player.Wait(Config.exchange.accumulationDuration);
        Assert.Equal(3, player.Ask(() => Inventory.InstanceReadonly.blastEnergy));
        // After a day, the price starts from the first step again, and the second purchase costs
        // prices[1].
        player.Wait(Duration.Days(1));
        foreach (int price in prices[..2])
            await player.Exchange(new Inventory.Buy { stacks = energy }, [ItemStack.Cash(price)], energy);

        int GetPrice() => player.Ask(() => SharedUtils.GetCashCost(energy));
    }

    /// <summary>Creates a player who has just started a round.</summary>
    static async Task<GamePlayer> StartRound()
    {
        var player = await CreatePlayer();
        // Before the tutorials are done, the first level repeats anyway, so keeping the level
        // after a defeat would show nothing.
        await FinishTutorials(player);
        await player.Play(new Blast.Start());
        return player;
    }

    /// <summary>
    /// This only empties the moves. The round stays open until Blast.Complete ends it.
    /// </summary>
    static Task RunOutOfMoves(GamePlayer player) => player.Play(new Cheat.SetEcoBlastMoves { moves = 0 });
}
