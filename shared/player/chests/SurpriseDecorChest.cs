using Corvane.Modules;

namespace Corvane;

/// <summary>A chest of the architecture bureau. It contains fixed stacks and a random decoration, which is built in the town at once.</summary>
/// <remarks>
/// This file contains the settings, and what the player can win at the moment. SurpriseDecorChest.Drop.cs opens the chest, and SurpriseDecorChest.Choice.cs
/// chooses the decoration. A duplicate is a decoration that the player has already built.
/// </remarks>
public partial class SurpriseDecorChest : DropTable
{
    public class SurpriseDecorDropTableItem : WeightedItem<CitySurpriseDecorSlotData.Rarity>;

    public Icon closedView = new();
    public Icon openedView = new();

    /// <summary>The rarities of the decorations that the chest can contain, and how likely each of them is.</summary>
    public SurpriseDecorDropTableItem[] rarityWeights = [];

    /// <summary>The percentage points by which each built decoration of the chosen rarity raises the chance of a duplicate.</summary>
    public int duplicateChancePerDecor;

    /// <summary>The maximum chance of a duplicate, in percent.</summary>
    public int maxDuplicateChance;

    /// <summary>What the chest always contains besides the decoration.</summary>
    public ItemStack[] fixedRewards = [];

    /// <summary>The price in the bureau.</summary>
    public ItemStack cost;

    /// <summary>Always empty. To find out what the chest can contain, use <see cref="fixedRewards"/> and <see cref="AvailableDecors"/>.</summary>
    public override IEnumerable<ItemStack> PossibleReward => [];

    public IEnumerable<CitySurpriseDecorSlotData.Rarity> RarityKeys => rarityWeights.Select(row => row.item);

    /// <summary>The slots of all decorations that the player can win now. Includes built ones, because the chest can contain duplicates.</summary>
    public IEnumerable<CitySurpriseDecorInstanceData> AvailableDecors =>
        from slot in AllSlots
        let decor = slot.SlotData
        where decor is { levels.Length: > 0 } && RarityKeys.Contains(decor.rarity)
            && Requirement.District(slot.DistrictId).Satisfied()
            && slot.GetRequirement(decor.levels.Length - 1).Satisfied()
        select slot;

    public bool CanDropDecor => AvailableDecors.Any();

    public override bool CanOpen => CanDropDecor;

    public bool ContainsNotBuiltDecors => AvailableDecors.Any(slot => !IsBuilt(slot));

    /// <summary>The slots of all decorations in the town, including those from other chests. Each decoration has only one slot.</summary>
    static IEnumerable<CitySurpriseDecorInstanceData> AllSlots => CityData.Instance.AllSlots.OfType<CitySurpriseDecorInstanceData>();

    /// <summary>Returns the decoration for the chest's picture: the rarest one that the player doesn't have, otherwise the rarest of all.</summary>
    /// <remarks>If the player can't win any decorations yet, chooses from those that come later. Null if there are none.</remarks>
    public CitySurpriseDecorSlotData? GetPictured()
    {
        var slots = CanDropDecor ? AvailableDecors : AllSlots.Where(slot => RarityKeys.Contains(slot.SlotData!.rarity));
        return slots.OrderBy(IsBuilt).ThenByDescending(slot => slot.SlotData!.rarity).FirstOrDefault()?.SlotData;
    }

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        // These messages are for the game's designers, whose language is Russian.
        if (rarityWeights.Length == 0)
            result.LogError("Не задан вес редкости декора", Validation.Flags.Default);
        else if (rarityWeights.Any(row => row.weight < 1))
            result.LogError("Вес редкости декора должен быть больше нуля", Validation.Flags.Default);
    }

    static bool IsBuilt(CitySurpriseDecorInstanceData slot) =>
        PlayerCity.InstanceReadonly.slots[slot.sceneId] is PlayerCitySlotSurpriseDecor { IsBuilt: true };
}
