using MongoDB.Bson;

namespace Corvane.Modules;

/// <summary>What every field, tree, animal house and factory of the farm produces.</summary>
[ModuleVersion(3)]
public sealed partial class Recipes : Module<Recipes>, IStoresStartTimes, IServerEventObserver<PerkChangedEvent>
{
    /// <summary>Recipes started in animal houses since the profile began.</summary>
    public int totalAnimalsRecipes { get; internal set; }

    public BuildingRecipes buildings { get; internal set; } = new();

    /// <summary>Upgrades of each factory's recipes; no entry means that none was bought.</summary>
    public ItemCollection<BuildingRecipesData, RecipesUpgrades> upgrades { get; internal set; } = new();

    public override void Deserialize(SerializeMode mode)
    {
        buildings ??= new();
        upgrades ??= new();
        foreach (var host in buildings.Values)
            host.Repair();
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
        buildings.ChangeElements();
        base.NotifyChanges();
    }

    /// <summary>Crops that are growing profit from a better perk at once.</summary>
    bool IServerEventObserver<PerkChangedEvent>.Event(PerkChangedEvent data)
    {
        if (data.type != PerkType.FieldDuration)
            return false;
        bool changed = false;
        foreach (var (sceneId, host) in buildings)
        {
            if (host is not RecipeHostFarm field || !field.TryUpdateDuration())
                continue;
            _ = buildings[sceneId, readOnly: false]; // Its listeners hear of it.
            changed = true;
        }
        return changed;
    }

    /// <summary>Until version 2, fields and trees didn't store how long their recipe takes.</summary>
    protected override void MigrateInternal(int version, RawBsonDocument source)
    {
        if (v > 2)
            return;
        foreach (var host in buildings.Values)
            if (host is RecipeHostSingle single && single.RecipeFromSlot(0) is { } recipe)
                single.duration = GetBaseDuration(recipe, single.start);
    }

    public sealed class AnimalsRecipesObserver : Filter<AnimalsRecipesObserver>
    {
        public override int GetValue() => module.totalAnimalsRecipes;
    }
}
