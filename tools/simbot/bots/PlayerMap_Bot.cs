namespace Source.Bot;

/// <summary>Buys buildings, fields, trees and decorations for the farm, and arranges them in rows.</summary>
public sealed class PlayerMap_Bot : BotModule<PlayerMap>
{
    /// <summary>Buys one of the objects that the player can afford, and places it after the newest one.</summary>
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

        static bool IsWanted(ShopEntityItemData offer, CorvaneRequestContext context)
        {
            if (!offer.GetRequirement().Satisfied() || !context.Enough(offer.Cost, priority: 0))
                return false;
            return offer.EntityData switch
            {
                // The bot places objects only on the farm.
                PlayerCityEntityData => false,
                ProductionBuildingData { recipes: TreeRecipesData tree } => tree.elements.Any(fruit => context.shared.IsUseful(fruit.rewards, out _)),
                _ => true,
            };
        }
    }

    /// <summary>Moves the first object that isn't in its place to it. The objects stand in rows, in the order in which they were bought.</summary>
    /// <remarks>Each request moves only one object. The simulation repeats the request until all of them are in their places.</remarks>
    public sealed class EditEntityRequest : BotRequest<PlayerMap.EditEntityRequest>
    {
        const float Tolerance = .01f;

        /// <summary>The highest priority, so that all objects are in their places before the bot buys new ones.</summary>
        public override int simulationPriority => int.MaxValue;

        protected override PlayerMap.EditEntityRequest? Setup(CorvaneRequestContext context)
        {
            // The first place is the corner of the farm's first expansion.
            var firstExpansion = GlobalConfigs.Instance.homeScene.expansions[0].rect;
            float x = firstExpansion.x, y = firstExpansion.y;
            for (var id = SceneId.None + 1; id <= InstanceReadonly.lastId; id++)
            {
                if (InstanceReadonly.objects[id] is not { } entity)
                    continue;
                bool isElsewhere = Math.Abs(entity.x - x) > Tolerance || Math.Abs(entity.y - y) > Tolerance;
                if (isElsewhere)
                    return new() { id = id, x = x, y = y };
                InstanceReadonly.NextBotCoord(ref x, ref y, entity.data!);
            }
            return null;
        }
    }

    /// <summary>Finishes the construction of a building when its time has passed.</summary>
    public sealed class BuildBuildingStepRequest : BotRequest<PlayerMap.BuildBuildingStepRequest>
    {
        protected override PlayerMap.BuildBuildingStepRequest? Setup(CorvaneRequestContext context)
        {
            foreach (var (id, entity) in InstanceReadonly.objects)
                if (entity is PlayerBuilding { IsBuilt: false } building && (!building.BuildInProgress || building.stepTime.Passed))
                    return new() { id = id };
            return null;
        }
    }
}
