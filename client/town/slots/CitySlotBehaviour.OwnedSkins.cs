namespace Corvane.Town;

// The skins that the player has or can get for the building, and the rewards that they give.
public abstract partial class CitySlotBehaviour
{
    /// <summary>Whether the tutorial about skins expects their button on the building's own screen. Otherwise, it can also be on a tooltip.</summary>
    public virtual bool HasSkinScreen => false;

    /// <summary>The rewards that the building's skins give from time to time. Never null: buildings without rewards share an empty object.</summary>
    public PlayerSkinReward skinReward => SkinReward.InstanceReadonly.skinRewards[sceneId]!;

    /// <summary>Whether the building wears a removable skin, or the player has one for it or can get one in the current season.</summary>
    public bool AnySkinAvailable => profileSlot.CanChangeSkin || slotData.SlotSkins.Any(IsOwned) || slotData.SlotSkins.Any(IsSeasonAward);

    /// <summary>The first of the player's skins for the building whose tutorial the player hasn't seen, or null.</summary>
    /// <remarks>Read for every building after each change of the inventory, so without LINQ, which would allocate memory.</remarks>
    public CitySlotSkinData? FirstSkinWithTutorial
    {
        get
        {
            foreach (var group in slotData.skinGroups)
                foreach (var skin in group.skins)
                    if (IsOwned(skin) && GameSceneSkins.CanStartTutorial(skin, this))
                        return skin;
            return null;
        }
    }

    /// <summary>The skin of the whole building, or null. Its parts, such as the ships of the port, can have others.</summary>
    protected CitySlotSkinData? WornSkin => profileSlot.GetSkinData(slotData.OwnSkinGroup);

    /// <summary>Returns whether the inventory contains the skin. Skins that are in use aren't there.</summary>
    internal static bool IsOwned(CitySlotSkinData skin) => Inventory.InstanceReadonly.Count(skin.itemId) > 0;
    static bool IsSeasonAward(CitySlotSkinData skin) => SeasonPass.InstanceReadonly.progress?.GetNotReceivedSkins().Contains(skin) == true;
}
