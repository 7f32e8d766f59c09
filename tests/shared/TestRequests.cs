using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Requests that only tests may send.</summary>
static class TestRequests
{
    public sealed class Give : Module<Inventory>.Request<Inventory.RewardsResponse>
    {
        public ItemStack[] stacks = [];

        /// <summary>Whether to give nothing and fail if the barn is too full.</summary>
        public bool checkStorage;

        protected override void Process(Inventory inventory, Inventory.RewardsResponse response) =>
            inventory.Award(stacks, checkStorage, TransactionSource.Cheat);
    }

    public sealed class Take : Module<Inventory>.Request
    {
        public ItemStack[] stacks = [];

        protected override void Process(Inventory inventory) => inventory.Spend(stacks, TransactionSource.Cheat);
    }

    public sealed class SetLevel : Module<Inventory>.Request
    {
        public int level;

        protected override void Process(Inventory inventory) => inventory.level = level;
    }

    /// <summary>Gives the player the largest barn.</summary>
    public sealed class EnlargeBarn : Module<Inventory>.Request
    {
        protected override void Process(Inventory inventory) => inventory.storageLevel = GlobalConfigs.Instance.storage.Length - 1;
    }

    public sealed class GivePerk : Module<Perks>.Request
    {
        public PerkData? perk;

        protected override void Process(Perks perks) => perks.AddPerk(perk!, ItemId.None);
    }

    /// <summary>Develops the player's farm and town as far as a level allows.</summary>
    public sealed class BuildTown : Module<PlayerMap>.Request
    {
        public int level;

        protected override void Process(PlayerMap map) => GrownTown.Build(level);
    }

    public sealed class SetCityLevel : Module<PlayerCity>.Request
    {
        public SceneId sceneId;
        public int level;

        protected override void Process(PlayerCity city) => ((PlayerCitySlotBuilding)city.slots[sceneId]!).level = level;
    }

    /// <summary>Develops farm and town like <see cref="BuildTown"/>, and adds what players usually have at the given level, such as production slots.</summary>
    public sealed class BuildFullTown : Module<PlayerMap>.Request
    {
        public int level;
        public int storage;

        protected override void Process(PlayerMap map)
        {
            GrownTown.Build(level);
            GrownTown.AddUsualUpgrades(storage);
        }
    }

    public sealed class BefriendDog : Module<FarmDog>.Request
    {
        protected override void Process(FarmDog dog) => dog.state = FarmDogState.DogUnlocked;
    }

    /// <summary>Gives the player a skin and raises the event of a completed payment, as after the purchase of a skin.</summary>
    public sealed class PayForSkin : Module<Inventory>.Request
    {
        public CitySlotSkinData? skin;

        protected override void Process(Inventory inventory)
        {
            inventory.Award(ItemStack.CitySlotSkin(skin!, 1), TransactionSource.Cheat);
            Module.DispatchServerEvent(new PaymentCompleteEvent(new CitySlotSkinPromoData { skin = skin }));
        }
    }

    /// <summary>Completes the purchase of a product, as if the store had confirmed the payment.</summary>
    public sealed class Buy : Module<Payments>.Request<Payments.PaymentResponse>
    {
        public string? productId;

        protected override void Process(Payments payments, Payments.PaymentResponse response) =>
            payments.CompletePayment(payments.BeginPayment(productId, platform: 0), costUsd: 1, response);
    }

    /// <summary>Starts a quest that players can't start themselves, such as a task of the season.</summary>
    public sealed class StartQuest : Module<Quests>.Request
    {
        public QuestBaseData? quest;

        /// <summary>The target of the quest's task, or 0 for the configured one.</summary>
        public int target;

        protected override void Process(Quests quests)
        {
            var started = quests.TryStartQuest(quest!)!;
            if (target > 0)
                started.SetTargets(step => step is CollectRecipeStep collect
                    ? new QuestProgress.ItemQuestStepData { value = target, anyItem = collect.anyItem }
                    : new QuestProgress.BaseQuestStepData { value = target });
        }
    }

    /// <summary>Makes the quests count an action, as if the player had done it.</summary>
    public sealed class ReportAction : Module<Inventory>.Request
    {
        public Quests.QuestTrigger trigger;

        /// <summary>The collected items. If empty, the quests receive <see cref="trigger"/> instead.</summary>
        public ItemData[] collected = [];

        protected override void Process(Inventory inventory)
        {
            if (collected.Length > 0)
                Module.DispatchServerEvent(new CollectRecipesEvent([.. collected.Select(item => ItemsMap.Instance.GetRecipe(item.itemId)!)]));
            else
                Module.DispatchServerEvent(new Quests.QuestTriggerEvent(trigger));
        }
    }

    public sealed class Speedup : Module<Inventory>.Request
    {
        public Timestamp end;
        public int cash;

        protected override void Process(Inventory inventory)
        {
            if (!SharedUtils.TrySpeedup(end, cash, TransactionSource.Cheat))
                Fail("The price is too low");
        }
    }
}
