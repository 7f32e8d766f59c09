namespace Corvane;

// Rules that award a fixed number of points for one kind of action, regardless of the item.
public static partial class CoreEventBehaviour
{
    public sealed class StartBuild(int points) : Simple<CoreEventBuilderDayData.EventType>(points, CoreEventBuilderDayData.EventType.StartBuild)
    {
        /// <summary>Reports the start of a construction, except for decorations, trees and fields.</summary>
        public static void TryDispatch(PlayerEntityData entity)
        {
            if (CountsAsBuilding(entity))
                TrySimpleDispatch(CoreEventBuilderDayData.EventType.StartBuild, ItemId.None, 1);
        }
    }

    public sealed class EndBuild(int points) : Simple<CoreEventBuilderDayData.EventType>(points, CoreEventBuilderDayData.EventType.EndBuild)
    {
        /// <summary>Reports that the player has finished a building. Decorations, trees and fields don't count as buildings.</summary>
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
        /// <summary>Reports that the player has finished a game in the sorting yard. Does nothing if the game has brought no reward.</summary>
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
        /// <summary>Returns the points that filling cargo slots of a ship would bring now.</summary>
        public static int CalculatePoints(int count) => count * SumOfDays<CoreEventShipDayData>(day => day.fillContainerPoints);
    }

    public sealed class ReceiveShip(int points) : Simple<CoreEventShipDayData.EventType>(points, CoreEventShipDayData.EventType.Receive)
    {
        /// <summary>Returns the points that collecting rewards from a ship would bring now.</summary>
        public static int CalculatePoints(int count) => count * SumOfDays<CoreEventShipDayData>(day => day.receiveItemsPoints);
    }

    static bool CountsAsBuilding(PlayerEntityData? entity) =>
        entity is not (DecorData or ProductionBuildingData { recipes: TreeRecipesData or FarmRecipesData });
}
