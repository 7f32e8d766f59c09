using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Takes the player to the expedition upriver and back.</summary>
sealed class ExpeditionTrip(StartedGame game)
{
    static ExpeditionData Journey => GameData.All<ExpeditionData>().Single(data => data.name == "upriver");

    public static ExpeditionScene Scene => (ExpeditionScene)WorldController.Instance!.CurrentScene!;

    /// <summary>Takes the player from the farm to the expedition. Starts the expedition if it isn't running yet.</summary>
    /// <param name="energy">The energy that the player gets when the expedition starts.</param>
    /// <param name="all">Whether the player first loses all other energy.</param>
    public void GoToExpedition(int energy = 60, bool all = false)
    {
        if (!Expeditions.InstanceReadonly.TryGetExpeditionProgress(Journey, out _))
            game.App.Await(new Begin { energy = energy, all = all }.WaitForServerApprove());
        game.App.Await(WorldController.Instance!.ChangeScene(Journey.AllSceneNodes.First()));
        game.App.Advance(1);
        if (Scenario.Active.Count > 0)
            game.SkipScene();
    }

    public void GoHome()
    {
        game.App.Await(WorldController.Instance!.ChangeSceneToHome());
        game.App.Advance(1);
    }

    sealed class Begin : Module<Expeditions>.Request
    {
        public int energy;
        public bool all;

        protected override void Process(Expeditions expeditions)
        {
            if (all)
                Inventory.Instance.Spend(ItemStack.ExpeditionEnergy(Inventory.Instance.expeditionEnergy), TransactionSource.Cheat);
            Inventory.Instance.Award([ItemStack.ExpeditionEnergy(energy)], false, TransactionSource.Cheat);
            // Raises the level only for this call. Otherwise other features that need the level would start, too.
            int level = Inventory.Instance.level;
            Inventory.Instance.level = Journey.level;
            expeditions.TryStartExpedition(Journey, Timestamp.Null);
            Inventory.Instance.level = level;
        }
    }
}
