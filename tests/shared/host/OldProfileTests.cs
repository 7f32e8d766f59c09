/*
 * Makes stored profiles look like those of older builds and checks what loading turns them into.
 * One test reduces each module to its version number and compares the loaded modules with newly
 * constructed ones by reflection. The other takes a real profile and removes only the version from
 * its wallet. Both serialize the result and start from those bytes, so loading runs as for a
 * stored profile.
 */
using System.Reflection;
using MongoDB.Bson;

namespace Corvane.Tests;

public class OldProfileTests
{
    /// <summary>A member that a stored document lacks reads as null. Every module must make it anew.</summary>
    /// <param name="oldest">The documents also have to be migrated from their first version.</param>
    [Theory]
    [InlineData(false), InlineData(true)]
    public async Task Every_module_makes_the_members_that_an_old_document_lacks(bool oldest)
    {
        var old = new ProfileData { Id = "player", Data = new() };
        foreach (var (name, type) in Module.allModules)
            old[name] = new BsonDocument("v", oldest ? 0 : ReflectionInitialization.GetModuleVersion(type)).ToBson();
        using var stream = new MemoryStream();
        Helpers.SerializeProfileData(old, stream);

        var sides = await ProfilePair.Start(stream.ToArray());

        // Only members that a new instance fills are reported, because null is a normal value for
        // the others.
        var missing = from entry in Module.allModules
                      let fresh = Activator.CreateInstance(entry.type)
                      let loaded = sides.Server.GetModule(entry.type, readOnly: true)
                      from member in StoredMembers(entry.type)
                      where member.GetValue(fresh) != null && member.GetValue(loaded) == null
                      select $"{entry.name}.{member.Name}";
        Assert.Empty(missing);
    }

    /// <summary>The first build counted the puzzle's energy in another way.</summary>
    [Fact]
    public async Task Oldest_wallets_start_with_new_energy()
    {
        var player = await GamePlayer.Create();
        await player.Give(ItemStack.BlastEnergy(90));
        var stored = Helpers.DeserializeProfileData(new MemoryStream(player.Stored));
        // Everything but the version stays, so the 90 energy is still stored and the loaded amount
        // shows whether it was replaced.
        var wallet = new BsonDocument(new RawBsonDocument(stored["Inventory"]).Where(element => element.Name != "v"));
        stored["Inventory"] = wallet.ToBson();
        using var stream = new MemoryStream();
        Helpers.SerializeProfileData(stored, stream);

        var loaded = await GamePlayer.Create(stream.ToArray());

        Assert.Equal(GlobalConfigs.Instance.newPlayerResources.Single(stack => stack.IsCurrency(CurrencyType.BlastEnergy)).amount, loaded.Inventory.blastEnergy);
        Assert.Equal(player.Inventory.cash, loaded.Inventory.cash);
    }

    /// <summary>
    /// Indexers are left out because GetValue is called without an index.
    /// </summary>
    static IEnumerable<PropertyInfo> StoredMembers(Type module) =>
        module.GetProperties().Where(property => property.SetMethod != null && property.GetIndexParameters().Length == 0);
}
