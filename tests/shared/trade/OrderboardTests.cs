using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks the orders of customers: what they pay, when new ones come, and how hard they are.</summary>
public class OrderboardTests
{
    [Fact]
    public async Task CompletedOrderIsPaidOnceAndReplaced()
    {
        var player = await GamePlayer.Create();
        var order = GetOrder(player, 0);
        await player.Refused(new Orderboard.CollectOrderRequest { orderId = 50 }, "Invalid orderId");
        await player.Give(order.required);

        await player.Exchange(new Orderboard.CollectOrderRequest { orderId = 0, required = order.required }, order.required, order.award);

        Assert.Equal("Delivery 1, OrderCompleted", player.Reported);
        Assert.NotEqual(order.i, GetOrder(player, 0).i);
    }

    /// <summary>The very first pause is shorter than the later ones.</summary>
    [Fact]
    public async Task NextOrderCanBeCompletedAfterAPause()
    {
        var player = await GamePlayer.Create();
        await Complete(0);
        await CompleteAfter(OrderBoardConfig.Instance.firstCooldown);
        await CompleteAfter(OrderBoardConfig.Instance.collectCooldown);

        async Task CompleteAfter(Duration pause)
        {
            player.Wait(pause - Duration.Seconds(1));
            await player.Refused(new Orderboard.CollectOrderRequest { orderId = 1 }, "Collect cooldown not passed");
            player.Wait(Duration.Seconds(1));
            await Complete(1);
        }

        async Task Complete(int index)
        {
            await player.Give(GetOrder(player, index).required);
            await player.Play(new Orderboard.CollectOrderRequest { orderId = index });
        }
    }

    [Fact]
    public async Task NewLevelBringsItsOrderAtOnce()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.SetLevel { level = 3 });
        var nextLevel = GlobalConfigs.Instance.levels[3]; // The first level has the index 0.
        await player.Give(ItemStack.Experience(nextLevel.needExp));
        var orders = player.Server<Orderboard>().orders;

        await player.Exchange(new Inventory.LevelUpRequest(), [ItemStack.Experience(nextLevel.needExp)], nextLevel.awards);

        Assert.Equal(orders, player.Server<Orderboard>().orders[..^1]);
        Assert.NotNull(player.Server<Orderboard>().orders[^1]);
    }

    /// <summary>The next order comes after a pause, or at once for diamonds.</summary>
    [Fact]
    public async Task RemovedOrderIsReplacedAfterAPauseOrForDiamonds()
    {
        const int level = 12;
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.SetLevel { level = level });
        await player.Give(ItemStack.Cash(50));
        var remove = new Orderboard.RemoveOrderRequest { orderId = 1 };
        int removed = GetOrder(player, 1).i;
        await player.Exchange(remove, [], []);
        Assert.NotEqual(removed, GetOrder(player, 1).i);
        player.Wait(Duration.Seconds((int)OrderBoardConfig.Instance.removeCooldownByLevel.GetAtLevel(level) - 1));
        Assert.True(IsAwaited());
        player.Wait(Duration.Seconds(1));
        Assert.False(IsAwaited());

        await player.Play(remove);
        await player.Exchange(new Orderboard.SpeedupOrderRequest { orderId = 1, cash = 50 }, [ItemStack.Cash(50)], []);
        Assert.False(IsAwaited());

        bool IsAwaited() => player.Ask(() => Orderboard.InstanceReadonly.orders[1]!.IsCooldown);
    }

    /// <summary>Players who have completed many orders on one day get harder ones for the rest of it.</summary>
    [Fact]
    public void HardOrdersEndWithTheDay()
    {
        const int level = 20;
        using var player = new TestPlayer();
        GrownTown.Build(level);
        var board = player.Module<Orderboard>();
        int mostUsualOrders = (int)OrderBoardConfig.Instance.hardcoreGenerator.maxDefaultOrdersPerDay.GetAtLevel(level) - 1;
        Assert.DoesNotContain(OrderBoardGeneratorType.Hardcore, Complete(mostUsualOrders));
        Assert.Contains(OrderBoardGeneratorType.Hardcore, Complete(10));
        player.AdvanceTime(Duration.Days(1));
        Assert.DoesNotContain(OrderBoardGeneratorType.Hardcore, Complete(10));

        // Completes orders, and returns the types of the orders that replace them.
        OrderBoardGeneratorType[] Complete(int count) => [.. Enumerable.Range(0, count).Select(_ => board.GenerateOrder(0, completedOrder: new())!.type)];
    }

    /// <summary>After a long absence, the next orders preferably ask for what the player already has.</summary>
    [Fact]
    public async Task LongAbsenceBringsWelcomeOrders()
    {
        const int level = 20;
        TestServices.Use(new TestAccounts().Service);
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.SetLevel { level = level });
        await LogIn();
        var welcome = OrderBoardConfig.Instance.welcomeBackGenerator;
        int longAbsence = (int)welcome.absenceTime.GetAtLevel(level);
        // New players get welcome orders, too. Removes these.
        for (int i = 0; i < 2 * welcome.numWelcomeOrders; i++)
            await ReplaceOrder();

        Assert.NotEqual(OrderBoardGeneratorType.Welcome, await ReplaceOrder());
        player.Wait(Duration.Hours(longAbsence - 1));
        await LogIn();
        Assert.NotEqual(OrderBoardGeneratorType.Welcome, await ReplaceOrder());
        player.Wait(Duration.Hours(longAbsence));
        await LogIn();
        for (int i = 0; i < welcome.numWelcomeOrders; i++)
            Assert.Equal(OrderBoardGeneratorType.Welcome, await ReplaceOrder());
        Assert.NotEqual(OrderBoardGeneratorType.Welcome, await ReplaceOrder());

        Task LogIn() => player.LogIn(new Status.AuthRequest { auth = Status.AuthData.Device("phone") });

        // Removes the first order, and returns the type of the next one.
        async Task<OrderBoardGeneratorType> ReplaceOrder()
        {
            await player.Play(new Orderboard.RemoveOrderRequest { orderId = 0 });
            return GetOrder(player, 0).type;
        }
    }

    [Fact]
    public void CustomerRepeatsAMessageOnlyAfterAllOthers()
    {
        using var player = new TestPlayer(level: 10);
        var board = player.Module<Orderboard>();
        var orders = Enumerable.Range(0, 100).Select(_ => board.GenerateCharacter(0)!).GroupBy(customer => customer.Data!).ToArray();
        Assert.NotEmpty(orders);
        foreach (var person in orders)
        {
            // The orders that are already on the board have used some of the customer's messages, so the next message may have any index.
            int[] said = [.. person.Select(customer => customer.message)];
            Assert.Equal(said.Select((_, index) => (said[0] + index) % person.Key.orderMessages.Count), said);
        }
    }

    static Order GetOrder(GamePlayer player, int index) => player.Server<Orderboard>().orders[index]!;
}
