/*
 * Maps one stack to a row in which only the columns that apply to its type have a value, since the
 * getters return null for the others. A currency or experience needs a single column, whose setter
 * writes both type and amount. An item needs two: Item sets the record and the type, Amount the
 * number. The setters throw on null, so they must be called only for filled cells.
 */
namespace Corvane;

// The columns that represent a stack in the designers' spreadsheets.
public partial struct ItemStack
{
    public enum Columns
    {
        Cash = 0,
        Money = 1,
        BlastEnergy = 2,
        Experience = 3,
        Item = 4,
        Name = 100,
        Amount = 101,
    }

    /// <summary>The columns that can contain a stack's amount: <c>Amount</c> for items, the others for currencies and experience.</summary>
    public enum AmountColumnType
    {
        /// <summary>
        /// These numbers differ from those in Columns, so don't cast between the two: 1 is Cash
        /// here, but Money there.
        /// </summary>
        Amount = 0,
        Cash = 1,
        Money = 2,
        BlastEnergy = 3,
        Experience = 4,
    }

    [SheetColumn(Columns.Cash, enumType: typeof(AmountColumnType))]
    int? CashColumn
    {
        readonly get => AmountOf(CurrencyType.Cash);
        set => Set(CurrencyType.Cash, value);
    }

    [SheetColumn(Columns.Money, enumType: typeof(AmountColumnType))]
    int? MoneyColumn
    {
        readonly get => AmountOf(CurrencyType.Money);
        set => Set(CurrencyType.Money, value);
    }

    [SheetColumn(Columns.BlastEnergy, enumType: typeof(AmountColumnType))]
    int? BlastEnergyColumn
    {
        readonly get => AmountOf(CurrencyType.BlastEnergy);
        set => Set(CurrencyType.BlastEnergy, value);
    }

    [SheetColumn(Columns.Experience, enumType: typeof(AmountColumnType))]
    int? ExperienceColumn
    {
        readonly get => stackType == StackType.Experience ? amount : null;
        set => (stackType, amount) = (StackType.Experience, value!.Value);
    }

    [SheetColumn(Columns.Item, isProtected: true)]
    ItemId? ItemColumn
    {
        readonly get => IsAnyItem ? itemId : null;
        set
        {
            // Must come first, because the next line looks up the record by this id to derive the
            // type. An unknown id throws.
            itemId = value!.Value;
            stackType = ItemStackExtensions.GetStackType(GameData.As<GameItem>(itemId, throwOnNotFound: true)!);
        }
    }

    [SheetColumn(Columns.Name, isProtected: true)]
    readonly string? NameColumn => IsAnyItem ? GameData.As<GameItem>(itemId, throwOnNotFound: true)!.caption.ToString() : null;

    [SheetColumn(Columns.Amount, enumType: typeof(AmountColumnType))]
    int? AmountColumn
    {
        // An avatar is either owned or not and is created with amount 0, so its cell stays empty.
        readonly get => IsAnyItem && stackType != StackType.AvatarItem ? amount : null;
        set => amount = value!.Value;
    }

    /// <summary>
    /// For 50 Money, the Money column returns 50 and Cash returns null, because the index differs.
    /// </summary>
    readonly int? AmountOf(CurrencyType currency) => IsCurrency(currency) ? amount : null;

    void Set(CurrencyType currency, int? value) => (stackType, index, amount) = (StackType.Currency, (int)currency, value!.Value);
}
