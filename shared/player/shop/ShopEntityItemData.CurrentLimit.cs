using Corvane.Modules;

namespace Corvane;

// How many copies of an object the player can own at present. The object's card in the shop shows this number after the number of copies on the farm: "2/4".
public partial class ShopEntityItemData
{
    /// <summary>How many copies of the object the player can own at the current level. For objects without a limit, the number on the farm.</summary>
    public override int CurrentLimit => Limit == int.MaxValue ? Current : CountAllowedCopies();

    /// <summary>Returns the number of copies on the farm, and of those that the player can add to them.</summary>
    /// <remarks>
    /// <para>The next copy counts even if the town is too small for it: its card in the shop then shows the population that it requires. The copies after it
    /// count if they don't require an even larger town.</para>
    /// <para>For example, the player has 2 copies, and the town has 100 people. The third and the fourth copy require 150 people, the fifth one 200. The result
    /// is 4, or 3 if the player's level is too low for the fourth copy.</para>
    /// </remarks>
    int CountAllowedCopies()
    {
        int owned = Current;
        int allowed = owned;
        // Copies are counted from 0, so this is also the index of the first copy that isn't included yet.
        while (HasLevelFor(allowed) && (allowed == owned || !NeedsLargerTown(allowed)))
            allowed++;
        return allowed;
    }

    /// <summary>Whether there is a copy with this index, and the player's level is high enough for it.</summary>
    bool HasLevelFor(int copy) => copy < Limit && Inventory.InstanceReadonly.level >= GetCopy(copy).requiredLevel;

    /// <summary>Whether a copy requires more people than the town has, and also more than the copy before it.</summary>
    bool NeedsLargerTown(int copy)
    {
        int population = Math.Max(PlayerCity.InstanceReadonly.population, GetCopy(copy - 1).requiredPopulation);
        return GetCopy(copy).requiredPopulation > population;
    }
}
