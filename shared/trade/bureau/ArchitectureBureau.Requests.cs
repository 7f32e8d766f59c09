namespace Corvane.Modules;

// The requests that complete orders and start the next series.
public sealed partial class ArchitectureBureau
{
    public sealed class CompleteResponse : Response
    {
        /// <summary>The contents of the chest for a completed series. Null if the series has more orders.</summary>
        public ItemStack[]? chestReward;
    }

    /// <summary>Takes the items of the current order from the player, and gives its award. Then the next order starts, or the series ends.</summary>
    public sealed class CompleteOrder : Request<CompleteResponse>
    {
        protected override void Process(ArchitectureBureau module, CompleteResponse response)
        {
            var order = module.order;
            if (order == null)
                Fail("No Order");
            if (module.endTime.Passed)
                Fail("Time Passed");

            // The transaction counts the orders of a series from 1. So does the analytics event below, which adds 1 to the index itself.
            var info = new TransactionInfo(TransactionSource.BureauOrderComplete, module.completed + 1);
            Inventory.Instance.Spend(order.required, info);
            Inventory.Instance.Award(order.AwardWithPerks, checkStorage: false, info);
            AnalyticsEvent.BureauMakeOrder(module.endTime.TimeLeft, module.completed).ServerTrack();
            module.completed++;
            if (module.completed < module.targetCount)
                module.order = module.GenerateOrder(module.completed);
            else
                response.chestReward = module.EndSeries();
            DispatchServerEvent(new Quests.QuestTriggerEvent(Quests.QuestTrigger.BureauOrderCompleted));
        }
    }

    /// <summary>Spends diamonds to end the pause after a series, and starts the next series.</summary>
    public sealed class SpeedupCooldown : SpeedupRequest
    {
        protected override void Process(ArchitectureBureau module)
        {
            if (!module.IsCooldown)
                Fail("No cooldown");
            if (!SharedUtils.TrySpeedup(module.CooldownTime, cash, TransactionSource.BureauOrderSpeedup))
                Fail("No speedup");
            module.Restart();
        }
    }

    /// <summary>Starts a new series of orders if one is due. During the bureau's tutorial, it can start at any time.</summary>
    public sealed class Update : Request
    {
        protected override void Process(ArchitectureBureau module)
        {
            if (!BureauStands)
                Fail("Has Requirement"); // The bureau hasn't been built yet.
            if (module.NeedValidate || Tutorial.InstanceReadonly.InProgress(TutorialId.ArchitectureBureau))
                module.Restart();
        }
    }

    /// <summary>Ends the series of orders, so that the time until the next one begins, and awards the chest for completing it.</summary>
    /// <returns>The contents of the chest.</returns>
    ItemStack[] EndSeries()
    {
        // From now on, no order can be completed. So the last one can stay in the module until the next series replaces it.
        endTime = Timestamp.Now;
        ItemStack[] chest = [.. Config.ordersReward.Drop()];
        var compass = chest.Select(stack => stack.itemId).FirstOrDefault(Config.HasItem);
        Inventory.Instance.Award(chest, checkStorage: false, new TransactionInfo(TransactionSource.BureauOrderReward, compass));
        return chest;
    }
}
