/*
 * Pairs a stack with the weight that DropTableBlock sums for its draws.
 */
namespace Corvane;

public class DropTableItem : WeightedItem<ItemStack>;
