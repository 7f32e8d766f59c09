namespace Corvane;

/// <summary>The settings of the architecture bureau. Series of orders earn compasses, and compasses buy chests with decorations for the town.</summary>
/// <remarks>This file contains the settings for the chests, ArchitectureBureauData.Orders.cs those for the orders.</remarks>
public partial class ArchitectureBureauData : GameItemSingleton<ArchitectureBureauData>, IHasPrerequisites
{
    public class ExchangeData
    {
        public CitySurpriseDecorSlotData.Rarity rarity;
        public ItemStack cost;
    }

    /// <summary>The lot in the town on which the bureau is built.</summary>
    public SceneId needCitySlot;

    public SpecialItemData silverCompass = null!;
    public SpecialItemData goldCompass = null!;
    public SurpriseDecorChest[] chests = [];

    /// <summary>The decoration in the chest that the player buys during the tutorial.</summary>
    public CitySurpriseDecorSlotData? tutorialDecorReward;

    /// <summary>The compensation for a decoration that the player already has. Contains an entry for each rarity.</summary>
    public ExchangeData[] exchangeDatas = [];

    /// <summary>The citizen who cheers in front of a new decoration.</summary>
    public MovableEntityData citizenEntityData = null!;

    /// <summary>How long the icon above the citizen in front of a new decoration is shown, in seconds.</summary>
    public float citizenTooltipDelay = 4.5f;

    public SpecialItemData[] Compasses => [silverCompass, goldCompass];

    /// <summary>The player's level from which the bureau can be built.</summary>
    public int Level => CityData.Instance.GetBuildingUnlockLevel(needCitySlot);

    public Requirement? GetRequirement() => Requirement.CityBuildingUnlockedAndBuilt(needCitySlot);

    public ItemStack GetExchange(CitySurpriseDecorSlotData.Rarity rarity) =>
        Array.Find(exchangeDatas, exchange => exchange.rarity == rarity)?.cost ?? ItemStack.None;

    /// <summary>Returns whether the item is a compass, with which the player buys chests of the bureau.</summary>
    public bool HasItem(ItemId item) => item == silverCompass.itemId || item == goldCompass.itemId;

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        // The messages are for the game designers, in their language. Each says what its condition checks.
        if (exchangeDatas.Length == 0)
            Error("Не заполнен exchangeDatas");
        if (exchangeDatas.DistinctBy(exchange => exchange.rarity).Count() < exchangeDatas.Length)
            Error("В массиве компенсации дубликатов есть повторяющиеся типы редкости");
        if (exchangeDatas.Length < Enum.GetValues<CitySurpriseDecorSlotData.Rarity>().Length)
            Error("Не для всех типов редкости указана компенсация за дубль");
        if (tutorialDecorReward is null)
            Error("He задан декор для выдачи в туториале");

        void Error(string message) => result.LogError(message, Validation.Flags.Default);
    }
}
