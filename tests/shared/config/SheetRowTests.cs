/*
 * Checks that a sheet row shows stacks as one column per allowed item and turns edited columns
 * back into stacks.
 */
namespace Corvane.Tests;

public class SheetRowTests
{
    [Fact]
    public void StacksConvertToSheetColumnsAndBack()
    {
        var (wheat, corn, egg) = (ContentFiles.Get<ItemData>("wheat"), ContentFiles.Get<ItemData>("corn"), ContentFiles.Get<ItemData>("egg"));
        var row = new DynamicItemsSheetRow([ItemStack.Item(wheat, 5), ItemStack.Money(7), ItemStack.Item(corn, 2)]);
        row.SetAllowed([corn, egg, wheat]);

        // Columns follow the order of the allowed items, with 0 for egg, which the row lacks.
        // Money has no column.
        Assert.Equal([2, 0, 5], row.GetColumns().Select(column => row.GetValue(column.Column.Name)));
        row.SetValue(corn.itemIdAsString, 0);
        row.SetValue(egg.itemIdAsString, 3);
        // An amount of 0 removes corn, and the money isn't returned either.
        Assert.Equal([ItemStack.Item(egg, 3), ItemStack.Item(wheat, 5)], row.GetItems());
    }
}
