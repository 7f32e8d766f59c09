using MongoDB.Bson;

namespace Corvane.Modules;

/// <summary>The production of all fields, trees, pens and factories on the farm.</summary>
[ModuleVersion(3)]
public sealed partial class Recipes : Module<Recipes>, IStoresStartTimes, IServerEventObserver<PerkChangedEvent>
{
    /// <summary>The number of times that the player has ever fed an animal.</summary>
    public int totalAnimalsRecipes { get; internal set; }

    public BuildingRecipes buildings { get; internal set; } = new();

    /// <summary>The upgrades that the player has bought for each kind of factory. A kind without upgrades has no entry.</summary>
    public ItemCollection<BuildingRecipesData, RecipesUpgrades> upgrades { get; internal set; } = new();

    public override void Deserialize(SerializeMode mode)
    {
        buildings ??= new();
        upgrades ??= new();
        buildings.Repair();
        foreach (var bought in upgrades.Values)
            bought.Repair();
    }

    void IStoresStartTimes.CorrectStartTimes(Func<Timestamp, Timestamp> correct)
    {
        foreach (var host in buildings.Values)
            host.CorrectStartTimes(correct);
    }

    public override void NotifyChanges()
    {
        buildings.ChangeElements(); // Calls the listeners of single buildings.
        base.NotifyChanges();
    }

    /// <summary>When the player gets a perk for fields, shortens the growth of recently sown crops.</summary>
    /// <returns>True if this module has changed, because at least one crop now grows faster.</returns>
    bool IServerEventObserver<PerkChangedEvent>.Event(PerkChangedEvent data)
    {
        if (data.type != PerkType.FieldDuration)
            return false;
        bool isAnyShorter = false;
        foreach (var (building, host) in buildings)
            if (host is RecipeHostFarm field && field.TryUpdateDuration())
            {
                buildings.MarkAsChanged(building);
                isAnyShorter = true;
            }
        return isAnyShorter;
    }

    /// <summary>Calculates the durations of running recipes on fields and trees. Profiles before version 3 don't contain these durations.</summary>
    protected override void MigrateInternal(int version, RawBsonDocument source)
    {
        int storedVersion = v; // The parameter "version" is the new one.
        if (storedVersion >= 3)
            return;
        foreach (var host in buildings.Values)
            if (host is RecipeHostSingle single && single.RecipeFromSlot(0) is { } recipe)
                single.duration = GetBaseDuration(recipe, single.start);
    }

    /// <summary>Notifies its listeners when the player has fed an animal.</summary>
    public sealed class AnimalsRecipesObserver : Filter<AnimalsRecipesObserver>
    {
        public override int GetValue() => module.totalAnimalsRecipes;
    }
}
