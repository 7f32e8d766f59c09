using System.Collections;
using System.Reflection;

namespace Corvane.Tests;

/// <summary>Checks rules that apply to all modules of the game.</summary>
public class ModuleTests
{
    /// <summary>The names and versions of all modules, in their order. Saved profiles and backends depend on them.</summary>
    static readonly (string name, int version)[] Registry =
    [
        ("Advertisement", 0), ("ArchitectureBureau", 0), ("Blast", 2), ("Cargoport", 3), ("Cheat", 0), ("Expeditions", 0),
        ("ExpeditionObstacles", 0), ("ExpeditionScenes", 0), ("Experiments", 1), ("FarmDog", 0), ("Grass", 0),
        ("Hydroplanes", 0), ("Inventory", 3), ("Manufacture", 0), ("Market", 2), ("Orderboard", 3), ("Payments", 0),
        ("Perks", 0), ("PlayerCity", 6), ("SkinReward", 0), ("Expansions", 1), ("PlayerMap", 3), ("Roads", 0),
        ("Promotions", 2), ("Quests", 0), ("Stories", 0), ("RNG", 0), ("Recipes", 3), ("SeasonPass", 3), ("Status", 1),
        ("TLE", 0), ("Tales", 1), ("Tutorial", 3), ("Variables", 1),
    ];

    static IEnumerable<Type> GameModules => Module.Modules.Values.Where(type => type.Namespace == typeof(Modules.Status).Namespace);

    [Fact]
    public void ModulesKeepTheirNamesVersionsAndOrder()
    {
        Assert.Equal(Registry, GameModules.Select(type => (type.Name, ReflectionInitialization.GetModuleVersion(type))));
        Assert.Equal("Experiments", Module.prioritiesModule[0].name);
        Assert.Equal(["ArchitectureBureau", "Experiments", "Orderboard", "PlayerCity"], GameModules
            .Where(ReflectionInitialization.NeedInitModule).Select(type => type.Name));
    }

    /// <summary>A collection that is missing in an old document is null after reading, and the game's rules would fail on that.</summary>
    [Fact]
    public void ModulesCreateCollectionsThatOldDocumentsLack()
    {
        using var scope = new ProfileScope(new(ProfilePair.NewProfile()), seed: 1, default);
        var lost =
            from type in GameModules
            let created = (Module)Activator.CreateInstance(type)!
            let read = Profile.current!.GetModule(type, readOnly: true)
            from field in type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
            where field.GetValue(created) is IEnumerable and not string && field.GetValue(read) == null
            select $"{type.Name}.{field.Name}";
        Assert.Empty(lost);
    }
}
