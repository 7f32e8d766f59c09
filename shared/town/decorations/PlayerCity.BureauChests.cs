namespace Corvane.Modules;

// The requests for the architecture bureau's chests, which contain decorations.
public sealed partial class PlayerCity
{
    public sealed class BuyBureauChestResponse : Response
    {
        public CitySurpriseDecorSlotData? decorData;

        /// <summary>Whether the player already had the decoration and got a compensation instead.</summary>
        public bool duplicate;

        public List<ItemStack> rewards = [];
    }

    /// <summary>Buys a chest. The player gets its fixed rewards and a decoration, which is built in the town at once.</summary>
    public sealed class BuyBureauChest : Request<BuyBureauChestResponse>
    {
        public SurpriseDecorChest? chest;

        protected override void Process(PlayerCity module, BuyBureauChestResponse response)
        {
            if (chest is not { CanDropDecor: true })
                Fail($"Chest {(int)(chest?.itemId ?? ItemId.None)} has no available surprise decor to drop");
            var info = new TransactionInfo(TransactionSource.ChestOpen, chest.itemId, customLocation: LocationType.Bureau);
            Inventory.Instance.Spend(chest.cost, info);
            response.rewards = [.. chest.DropFixedRewards()];
            Inventory.Instance.Award(response.rewards, checkStorage: false, info);
            DropDecor(chest, response);

            AnalyticsEvent.BureauBuyChest(chest, response.decorData).ServerTrack();
            DispatchServerEvent(new Quests.QuestTriggerEvent(Quests.QuestTrigger.BureauChestOpened));
        }

        /// <summary>Chooses the chest's decoration and builds it. If the player already has it, gives them a compensation instead.</summary>
        static void DropDecor(SurpriseDecorChest chest, BuyBureauChestResponse response)
        {
            if (Tutorial.InstanceReadonly.InProgress(TutorialId.ArchitectureBureau))
            {
                // The tutorial's chest always contains the same decoration. The validation of the configuration reports if it is missing.
                response.decorData = ArchitectureBureauData.Instance.tutorialDecorReward;
                SurpriseDecorChest.Build(response.decorData!);
                return;
            }
            var stack = chest.DropDecorFromBureau(out var decor, out bool duplicate);
            response.decorData = decor;
            response.duplicate = duplicate;
            if (!duplicate)
                return; // The stack is the decoration itself, which is already built.
            var item = stack.specialItem?.itemId ?? ItemId.None;
            Inventory.Instance.Award(stack, new TransactionInfo(TransactionSource.BureauDuplicate, chest.itemId, (int)item));
            response.rewards.Add(stack);
        }
    }
}
