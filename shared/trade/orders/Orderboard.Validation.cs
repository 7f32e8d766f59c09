namespace Corvane.Modules;

// Updates the board after changes of the player's level, the town or the configuration.
public sealed partial class Orderboard
{
    public void Validate() => Validate(onLoad: false);

    /// <param name="onLoad">
    /// Whether the profile is being loaded. If no order can be generated then, the slot stays empty, so that the player can still log in.
    /// </param>
    void Validate(bool onLoad)
    {
        int count = (int)OrderBoardConfig.Instance.ordersCountByLevel.Current;
        if (orders.Length != count)
            orders = [.. orders.Take(count), .. new Order?[Math.Max(count - orders.Length, 0)]];
        for (int i = 0; i < orders.Length; i++)
        {
            try
            {
                orders[i] = Check(i, orders[i]);
            }
            catch (Exception failure) when (onLoad && failure is NotSupportedException or AssertionException)
            {
                Logger.Current.LogException(failure);
                orders[i] = null;
            }
        }
    }

    Order? Check(int index, Order? order)
    {
        if (order == null)
            return GenerateOrder(index);
        if (order.character?.Data == null)
        {
            order.character = GenerateCharacter(index);
            return order;
        }
        if (order.type == OrderBoardGeneratorType.DeleteMe)
            return Tutorial.InstanceReadonly.IsFinished(TutorialId.OrderboardDeleteMeOrder) ? GenerateOrder(index) : order;
        return HasHome(order.character) || TryMove(order.character) ? order : Replace(index, order);
    }

    static bool HasHome(OrderCharacter character) =>
        CityData.Instance.GetSlot(character.building) is not CityBuildingInstanceData home
        || home.characters.Any(character.Data!.Equals)
        || home.SlotData?.itemId == CityHall?.itemId;

    bool TryMove(OrderCharacter character)
    {
        foreach (var home in PlayerCity.InstanceReadonly.CharacterBuildings(character.Data!))
        {
            if (orders.Any(order => order?.character?.building == home))
                continue;
            character.building = home;
            return true;
        }
        return false;
    }

    Order? Replace(int index, Order order)
    {
        if (!order.IsCooldown)
            return GenerateOrder(index);
        var successor = GenerateOrder(index, OrderBoardConfig.Instance.RandomGenerators);
        successor?.SetCooldown(order.activeTime.TimeLeft);
        return successor;
    }
}
