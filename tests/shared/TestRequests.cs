using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Requests that only tests may send.</summary>
static class TestRequests
{
    public sealed class Give : Module<Inventory>.Request<Inventory.RewardsResponse>
    {
        public ItemStack[] stacks = [];

        /// <summary>Only if the barn has room.</summary>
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

    public sealed class BefriendDog : Module<FarmDog>.Request
    {
        protected override void Process(FarmDog dog) => dog.state = FarmDogState.DogUnlocked;
    }

    public sealed class Speedup : Module<Inventory>.Request
    {
        public Timestamp end;
        public int cash;

        protected override void Process(Inventory inventory)
        {
            if (!SharedUtils.TrySpeedup(end, cash, TransactionSource.Cheat))
                Fail("Too little");
        }
    }
}
