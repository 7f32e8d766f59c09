namespace Source.Bot;

/// <summary>Buys buildings, fields, trees and decorations for the farm, and arranges them in rows.</summary>
public sealed class PlayerMap_Bot : BotModule<PlayerMap>
{
    public sealed class SpawnFromShopRequest : BotRequest<PlayerMap.SpawnFromShopRequest>
    {
        protected override PlayerMap.SpawnFromShopRequest? Setup(CorvaneRequestContext context)
        {
            var offers = ShopData.Instance.pages.SelectMany(page => page.availableElements).OfType<ShopEntityItemData>()
                .Where(offer => IsWanted(offer, context)).ToList();
            if (offers.Count == 0)
                return null;
            var (x, y) = InstanceReadonly.GetNextEntityCoord();
            var chosen = offers[context.random.Next(offers.Count)];
            return new() { itemData = chosen, transactionData = chosen.GetTransactionData(), x = x, y = y };
        }

        static bool IsWanted(ShopEntityItemData offer, CorvaneRequestContext context) =>
            offer.GetRequirement().Satisfied() && context.Enough(offer.Cost, priority: 0) && offer.EntityData is not PlayerCityEntityData
            && (offer.EntityData is not ProductionBuildingData { recipes: TreeRecipesData tree }
                || tree.elements.Any(fruit => context.shared.IsUseful(fruit.rewards, out _)));
    }

    public sealed class EditEntityRequest : BotRequest<PlayerMap.EditEntityRequest>
    {
        const float Tolerance = .01f;

        public override int simulationPriority => int.MaxValue;

        protected override PlayerMap.EditEntityRequest? Setup(CorvaneRequestContext context)
        {
            var first = GlobalConfigs.Instance.homeScene.expansions[0].rect;
            var (x, y) = ((float)first.x, (float)first.y);
            for (var id = SceneId.None + 1; id <= InstanceReadonly.lastId; id++)
            {
                if (InstanceReadonly.objects[id] is not { } entity)
                    continue;
                if (Math.Abs(entity.x - x) > Tolerance || Math.Abs(entity.y - y) > Tolerance)
                    return new() { id = id, x = x, y = y };
                InstanceReadonly.NextBotCoord(ref x, ref y, entity.data!);
            }
            return null;
        }
    }

    public sealed class BuildBuildingStepRequest : BotRequest<PlayerMap.BuildBuildingStepRequest>
    {
        protected override PlayerMap.BuildBuildingStepRequest? Setup(CorvaneRequestContext context)
        {
            foreach (var (sceneId, entity) in InstanceReadonly.objects)
                if (entity is PlayerBuilding { IsBuilt: false } building && (!building.BuildInProgress || building.stepTime.Passed))
                    return new() { id = sceneId };
            return null;
        }
    }
}
