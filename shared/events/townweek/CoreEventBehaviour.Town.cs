namespace Corvane;

// Deeds that are worth the same each time.
public static partial class CoreEventBehaviour
{
    public sealed class StartBuild(int points) : Simple<CoreEventBuilderDayData.EventType>(points, CoreEventBuilderDayData.EventType.StartBuild)
    {
        /// <summary>Decorations, trees and fields are no buildings to the event.</summary>
        public static void TryDispatch(PlayerEntityData entity)
        {
            if (CountsAsBuilding(entity))
                TrySimpleDispatch(CoreEventBuilderDayData.EventType.StartBuild, ItemId.None, 1);
        }
    }

    public sealed class EndBuild(int points) : Simple<CoreEventBuilderDayData.EventType>(points, CoreEventBuilderDayData.EventType.EndBuild)
    {
        /// <inheritdoc cref="StartBuild.TryDispatch"/>
        public static void TryDispatch(PlayerBuilding building)
        {
            if (CountsAsBuilding(building.data))
                TrySimpleDispatch(CoreEventBuilderDayData.EventType.EndBuild, ItemId.None, 1);
        }
    }

    public sealed class BuyAnimal(int points) : Simple<CoreEventAnimalsDayData.EventType>(points, CoreEventAnimalsDayData.EventType.Slots)
    {
        public static void TryDispatch(ItemSource source)
        {
            if (source == ItemSource.Animals)
                TrySimpleDispatch(CoreEventAnimalsDayData.EventType.Slots, ItemId.None, 1);
        }
    }

    public sealed class BlastReward(int points) : Simple<CoreEventRecycleDayData.EventType>(points, CoreEventRecycleDayData.EventType.BlastReward)
    {
        /// <summary>Only a game that gave something counts.</summary>
        public static void TryDispatch(params ReadOnlySpan<IReadOnlyCollection<ItemStack>?> rewards)
        {
            foreach (var given in rewards)
            {
                if (given is not { Count: > 0 })
                    continue;
                TrySimpleDispatch(CoreEventRecycleDayData.EventType.BlastReward, ItemId.None, 1);
                return;
            }
        }
    }

    public sealed class FillShip(int points) : Simple<CoreEventShipDayData.EventType>(points, CoreEventShipDayData.EventType.Fill)
    {
        /// <summary>What it would earn now.</summary>
        public static int CalculatePoints(int count) => count * SumOfDays<CoreEventShipDayData>(day => day.fillContainerPoints);
    }

    public sealed class ReceiveShip(int points) : Simple<CoreEventShipDayData.EventType>(points, CoreEventShipDayData.EventType.Receive)
    {
        /// <inheritdoc cref="FillShip.CalculatePoints(int)"/>
        public static int CalculatePoints(int count) => count * SumOfDays<CoreEventShipDayData>(day => day.receiveItemsPoints);
    }

    static bool CountsAsBuilding(PlayerEntityData? entity) =>
        entity is not (DecorData or ProductionBuildingData { recipes: TreeRecipesData or FarmRecipesData });
}
