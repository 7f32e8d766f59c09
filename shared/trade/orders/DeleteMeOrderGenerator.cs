/*
 * Offers a fixed tutorial order until one has been registered: TryGenerateOrder checks the board
 * and player, and OnOrderGenerated raises the counter that blocks another.
 */
using Corvane.Modules;

namespace Corvane;

/// <summary>Generates the order with which a tutorial teaches the player to remove orders.</summary>
public class DeleteMeOrderGenerator : OrderBoardGenerator
{
    public RangeInt levelRange;
    public ItemStack[] required = [];
    public CharacterData character = null!;
    public CityBuildingSlotData building = null!;

    public override bool IsRandom => false;

    public override OrderBoardGeneratorType Type => OrderBoardGeneratorType.DeleteMe;

    public override Order? TryGenerateOrder(Orderboard board)
    {
        int level = Inventory.InstanceReadonly.level;
        // Refusing before MakeOrder matters, because the award draws a random number. Both level
        // limits are inclusive: with 5 to 8, levels 5 and 8 pass.
        if (board.deletemeOrders > 0
            || Tutorial.InstanceReadonly.IsFinished(TutorialId.OrderboardDeleteMeOrder)
            || !board.CanRemove
            || level < levelRange.min || level > levelRange.max
            || board.orders.Any(order => order is not null && IsDeleteMeOrCooldown(order)))
            return null;

        var order = MakeOrder([.. required]);
        // With the character set here, GenerateOrder skips its random choice, and message stays 0.
        order.character = new() { id = character.itemId, building = PlayerCity.InstanceReadonly.GetFirstSceneId(building, districtUnlocked: false) };
        return order;
    }

    /// <summary>
    /// A cooldown of any order type counts.
    /// </summary>
    public static bool IsDeleteMeOrCooldown(Order order) => order.IsCooldown || order.type == OrderBoardGeneratorType.DeleteMe;

    public override void OnOrderGenerated(Orderboard board) => board.deletemeOrders++;
}
