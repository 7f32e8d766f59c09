/*
 * Takes a started game to the expedition and back by changing scenes directly, without clicks.
 * SetOff starts the expedition by a request if it has no progress yet, and then warps to its first
 * scene node. GoHome returns to the home scene.
 */
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>A player on an expedition.</summary>
sealed class Traveller(StartedGame game)
{
    static readonly ExpeditionData Journey = GameData.All<ExpeditionData>().Single(data => data.name == "upriver");

    /// <summary>
    /// The cast throws in a scene of another type, so this is for use between SetOff and GoHome.
    /// </summary>
    public static ExpeditionScene Scene => (ExpeditionScene)WorldController.Instance!.CurrentScene!;

    /// <summary>From the farm, as if they had come so far.</summary>
    /// <param name="energy">That they have.</param>
    public void SetOff(int energy = 60)
    {
        // A second trip skips the request, so its energy argument then has no effect.
        if (!Expeditions.InstanceReadonly.TryGetExpeditionProgress(Journey, out _))
            game.App.Await(new Begin { energy = energy }.WaitForServerApprove());
        var access = Journey.AllSceneNodes.First();
        game.App.Await(WorldController.Instance!.ChangeScene(access.scene!.sceneName, leave: async () => await new ExpeditionScenes.Warp { access = access }));
        game.App.Advance(1);
    }

    public void GoHome()
    {
        game.App.Await(WorldController.Instance!.ChangeSceneToHome());
        game.App.Advance(1);
    }

    sealed class Begin : Module<Expeditions>.Request
    {
        public int energy;

        protected override void Process(Expeditions expeditions)
        {
            Inventory.Instance.Award([ItemStack.ExpeditionEnergy(energy)], false, TransactionSource.Cheat);
            // Nothing else comes that waits for the level.
            int level = Inventory.Instance.level;
            // The expedition starts at its own level, and the player's level is put back
            // afterwards.
            Inventory.Instance.level = Journey.level;
            expeditions.TryStartExpedition(Journey, Timestamp.Null);
            Inventory.Instance.level = level;
        }
    }
}
