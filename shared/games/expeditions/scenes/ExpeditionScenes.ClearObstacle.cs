using System.Diagnostics.CodeAnalysis;

namespace Corvane.Modules;

public sealed partial class ExpeditionScenes
{
    public class ClearObstacleResponse : Inventory.RewardsResponse
    {
        /// <summary>Whether the obstacle is cleared. False if the player had too little energy and has paid only a part of the price.</summary>
        public bool fullClear;
    }

    /// <summary>Clears an obstacle on the current map. Its price is energy and, for some obstacles, items.</summary>
    /// <remarks>
    /// If the player has too little energy, all of it is spent and brings the same share of the reward. The obstacle stays until a later request pays the
    /// rest. Items are part of that last payment.
    /// </remarks>
    public sealed class ClearObstacle : Request<ClearObstacleResponse>
    {
        public ExpeditionSceneData? scene;
        public SceneId sceneId;
        public ExpeditionObstacleData? obstacle;

        /// <summary>The cell with the lowest coordinates that the obstacle covers.</summary>
        public Vector2Int position;

        protected override void Process(ExpeditionScenes scenes, ClearObstacleResponse response)
        {
            var map = scenes.GetCurrent(scene);
            Check(scenes, map);
            // Not below 0, because the price can have been lowered since an earlier payment.
            int unpaidEnergy = Math.Max(obstacle.EnergyCost.amount - scenes.GetEnergySpent(scene, sceneId), 0);
            int availableEnergy = Inventory.InstanceReadonly.expeditionEnergy;
            if (unpaidEnergy > 0 && availableEnergy < 1)
                Fail($"Not enough energy to clear obstacle {obstacle} [{(int)sceneId}] on scene {scene}");
            if (availableEnergy < unpaidEnergy)
            {
                PayPart(map, availableEnergy);
                return;
            }
            PayRest(map, unpaidEnergy);
            map.Clear(sceneId, obstacle, position);
            response.fullClear = true;
            DispatchServerEvent(new ObstacleCleared(scene, obstacle));
        }

        /// <summary>Fails unless the player can reach the obstacle and has all items that clearing it costs. Doesn't check the energy.</summary>
        [MemberNotNull(nameof(scene), nameof(obstacle))]
        void Check(ExpeditionScenes scenes, ExpeditionSceneProgress map)
        {
            if (scene is null || obstacle is null || !scene.Has(obstacle, sceneId, position))
                Fail($"There is no obstacle [{(int)sceneId}] on scene {scene}");
            if (scenes.IsCleared(scene, sceneId))
                Fail($"Already cleared obstacle {obstacle} [{(int)sceneId}] on scene {scene}");
            if (!map.CanAccess(position, obstacle))
                Fail($"Can't access obstacle {obstacle} [{(int)sceneId}] at {position}");
            if (!Inventory.InstanceReadonly.Enough(obstacle.CostExceptEnergy))
                Fail($"Not enough items to clear obstacle {obstacle} [{(int)sceneId}] on scene {scene}");
        }

        void PayPart(ExpeditionSceneProgress map, int energy)
        {
            if (!map.partialCleared.TryGetValue(sceneId, out var part))
                map.partialCleared[sceneId] = part = new();
            var rewards = part.AddPayment(energy, obstacle!);
            var info = GetInfo(map, fullClear: false);
            Inventory.Instance.Spend(ItemStack.ExpeditionEnergy(energy), info);
            Inventory.Instance.Award(rewards, checkStorage: false, info);
        }

        /// <summary>Pays everything that is left of the price, and gives everything that is left of the reward.</summary>
        void PayRest(ExpeditionSceneProgress map, int energy)
        {
            var earlier = map.partialCleared[sceneId] ?? new();
            map.partialCleared.Remove(sceneId);
            var info = GetInfo(map, fullClear: true);
            if (energy > 0)
                Inventory.Instance.Spend(ItemStack.ExpeditionEnergy(energy), info);
            Inventory.Instance.Spend(obstacle!.CostExceptEnergy, info);
            var rewards = obstacle.reward.Select(earlier.GetRest).Where(rest => rest.amount > 0);
            Inventory.Instance.Award(rewards, checkStorage: false, info);
        }

        /// <summary>Describes the payment and its rewards for analytics.</summary>
        TransactionInfo GetInfo(ExpeditionSceneProgress map, bool fullClear) => new(TransactionSource.ExpeditionClearObstacle, obstacle!.itemId,
            fullClear ? 1 : 0, AnalyticsObstacleDetails.ToJsonString(map, obstacle, position));
    }
}
