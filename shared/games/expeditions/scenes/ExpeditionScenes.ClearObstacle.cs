using System.Text.Json;

namespace Corvane.Modules;

public sealed partial class ExpeditionScenes
{
    public class ClearObstacleResponse : Inventory.RewardsResponse
    {
        /// <summary>Whether the obstacle is cleared. False if the player had too little energy and has paid only a part of the price.</summary>
        public bool fullClear;
    }

    /// <summary>Clears an obstacle. If the player has too little energy, all of it is spent, and the obstacle stays until the rest is paid.</summary>
    public sealed class ClearObstacle : Request<ClearObstacleResponse>
    {
        public ExpeditionSceneData? scene;
        public SceneId sceneId;
        public ExpeditionObstacleData? obstacle;

        /// <summary>The cell with the lowest coordinates that the obstacle covers.</summary>
        public Vector2Int position;

        protected override void Process(ExpeditionScenes scenes, ClearObstacleResponse response)
        {
            var map = Check(scenes);
            int cost = obstacle!.EnergyCost.amount;
            int missing = Math.Max(cost - scenes.GetEnergySpent(scene!, sceneId), 0);
            int energy = Inventory.InstanceReadonly.expeditionEnergy;
            if (missing > 0 && energy < 1)
                Fail($"Not enough energy to clear obstacle {obstacle} [{(int)sceneId}] on scene {scene}");
            if (energy < missing)
            {
                PayPart(map, energy, cost);
                return;
            }
            PayRest(map, missing);
            map.Clear(sceneId, obstacle, position);
            response.fullClear = true;
            DispatchServerEvent(new ObstacleCleared(scene!, obstacle));
        }

        /// <summary>Fails unless the player can reach the obstacle and has all items that clearing it costs.</summary>
        /// <returns>The progress on the current map.</returns>
        ExpeditionSceneProgress Check(ExpeditionScenes scenes)
        {
            var map = scenes.GetCurrent(scene);
            if (obstacle is null || !scene!.Has(obstacle, sceneId, position))
                Fail($"There is no obstacle [{(int)sceneId}] on scene {scene}");
            if (scenes.IsCleared(scene!, sceneId))
                Fail($"Already cleared obstacle {obstacle} [{(int)sceneId}] on scene {scene}");
            if (!map.CanAccess(position, obstacle))
                Fail($"Can't access obstacle {obstacle} [{(int)sceneId}] at {position}");
            if (!Inventory.InstanceReadonly.Enough(obstacle.CostExceptEnergy))
                Fail($"Not enough items to clear obstacle {obstacle} [{(int)sceneId}] on scene {scene}");
            return map;
        }

        /// <summary>Pays a part of the price, and gives the same share of the reward.</summary>
        void PayPart(ExpeditionSceneProgress map, int energy, int cost)
        {
            if (!map.partialCleared.TryGetValue(sceneId, out var part))
                map.partialCleared[sceneId] = part = new();
            part.energySpent += energy;
            var info = Info(map, fullClear: false);
            Inventory.Instance.Spend(ItemStack.ExpeditionEnergy(energy), info);
            foreach (var share in part.TakeShare(obstacle!.reward, (float)energy / cost))
                Inventory.Instance.Award(share, info);
        }

        /// <summary>Pays what is left of the price, and gives what is left of the reward.</summary>
        void PayRest(ExpeditionSceneProgress map, int energy)
        {
            var part = map.partialCleared[sceneId];
            map.partialCleared.Remove(sceneId);
            var info = Info(map, fullClear: true);
            if (energy > 0)
                Inventory.Instance.Spend(ItemStack.ExpeditionEnergy(energy), info);
            Inventory.Instance.Spend(obstacle!.CostExceptEnergy, info);
            foreach (var reward in obstacle.reward)
            {
                var rest = part?.GetRest(reward) ?? reward;
                if (rest.amount > 0)
                    Inventory.Instance.Award(rest, info);
            }
        }

        TransactionInfo Info(ExpeditionSceneProgress map, bool fullClear)
        {
            var running = Promotions.InstanceReadonly.GetExpeditionEventProgress(map.access!.owner);
            string details = JsonSerializer.Serialize(new
            {
                expedition_guid = running?.AnalyticsGuid,
                stage = running?.CurrentStage,
                count = map.cleared.Count + ExpeditionObstacles.InstanceReadonly.CountClearedObstacles(scene!) + 1,
                x = position.x * scene!.cellSize,
                y = position.y * scene.cellSize,
                title = obstacle!.name,
            });
            return new(TransactionSource.ExpeditionClearObstacle, obstacle.itemId, fullClear ? 1 : 0, details);
        }
    }
}
