/*
 * Checks ItemStack as a value: its text form, its kinds of equality, rounding, the cap on sums and
 * access to the record behind it. The sample stacks come from the loaded content, which must
 * therefore hold wheat, corn, an avatar and a surprise decoration.
 */
namespace Corvane.Tests;

public class ItemStackTests
{
    static readonly ItemStack Wheat = ItemStack.Item(ContentFiles.Get<ItemData>("wheat"), 3);
    static readonly ItemStack Corn = ItemStack.Item(ContentFiles.Get<ItemData>("corn"), 3);
    /// <summary>
    /// An avatar stack exists although its text starts with the amount 0, whereas money with the
    /// amount 0 doesn't exist.
    /// </summary>
    static readonly ItemStack Avatar = ItemStack.Avatar(GameData.All<AvatarData>().First());

    public static TheoryData<ItemStack, string, bool> Texts => new()
    {
        { ItemStack.Money(5), "5 Currency Money", true },
        { ItemStack.Experience(7), "7 Experience", true },
        { Wheat, $"3 Item {Wheat.itemId.ToKeyString()}", true },
        { Avatar, $"0 AvatarItem {Avatar.itemId.ToKeyString()}", true },
        { ItemStack.Money(0), "-", false },
        { ItemStack.Money(-2), "-", false },
        { ItemStack.None, "-", false },
    };

    [Theory]
    [MemberData(nameof(Texts))]
    public void StackConvertsToTextAndBack(ItemStack stack, string text, bool exists)
    {
        Assert.Equal(exists, stack.exists);
        Assert.Equal(text, stack.ToString());
        // Stacks that don't exist share the text "-", so the way back loses their type and amount:
        // Money(-2) returns as None.
        Assert.Equal(exists ? stack : ItemStack.None, new ItemStackStringConverter().From(text));
    }

    [Fact]
    public void EqualityOperatorIgnoresAmountsButEqualsDoesNot()
    {
        Assert.True(ItemStack.Money(1) == ItemStack.Money(2));
        Assert.False(ItemStack.Money(1).Equals(ItemStack.Money(2)));
        Assert.True(Wheat != Corn);
        Assert.False(Wheat.EqualsType(Corn));
        Assert.False(ItemStack.Money(1).EqualsType(ItemStack.Cash(1)));

        // For == and !=, a duplicate of a decoration is a different stack. For EqualsType, both are the same decoration.
        var decor = GameData.All<CitySurpriseDecorSlotData>().First();
        Assert.True(ItemStack.SurpriseDecor(decor, duplicate: true) != ItemStack.SurpriseDecor(decor, duplicate: false));
        Assert.True(ItemStack.SurpriseDecor(decor, duplicate: true).EqualsType(ItemStack.SurpriseDecor(decor, duplicate: false)));
    }

    /// <summary>
    /// Any fraction counts as a full unit: 3 × 0.1 is 0.3 and gives 1, while a share of 0 gives 0.
    /// </summary>
    [Theory]
    [InlineData(10, 1.1f, 11)] // In double precision, 10 × 1.1f would be a little more than 11.
    [InlineData(3, 0.1f, 1)]
    [InlineData(3, 0, 0)]
    public void MultipliedAmountsAreRoundedUp(int amount, float share, int expected) =>
        Assert.Equal(expected, ItemStack.Money(amount).Multiply(share).amount);

    [Fact]
    public void SumsStopAtTheHighestAmount()
    {
        // The 5 merges into the money stack, where plain int addition would wrap to a negative
        // amount. Wheat is of another type and stays a stack of its own.
        ItemStack[] sum = ItemStackLists.Add(ItemStack.Money(int.MaxValue), [ItemStack.Money(5), Wheat]);
        Assert.Equal([ItemStack.Money(int.MaxValue), Wheat], sum);

        var collection = new ItemStackCollection();
        collection.Add(ItemStack.Money(int.MaxValue));
        collection.Add(ItemStack.Money(5));
        // The key's amount plays no part in the lookup, so Money(0) finds the money total.
        Assert.Equal(int.MaxValue, collection[ItemStack.Money(0)]);
    }

    [Fact]
    public void RecordOfAStackIsReadThroughThePropertyForItsType()
    {
        Assert.Same(ContentFiles.Get<ItemData>("wheat"), Wheat.item);
        Assert.Null(ItemStack.Money(1).item);
        // Asking a stack for a record of the wrong type throws, but money answers null when asked
        // for its item.
        Assert.Throws<ArgumentException>(() => Wheat.dropTable);
    }
}
