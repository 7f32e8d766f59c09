using System.Reflection;
using MongoDB.Bson;

namespace Corvane.Tests;

public class OldProfileTests
{
    /// <summary>A member that a stored document lacks reads as null. Every module must make it anew.</summary>
    [Fact]
    public async Task Every_module_makes_the_members_that_an_old_document_lacks()
    {
        var old = new ProfileData { Id = "player", Data = new() };
        foreach (var (name, type) in Module.allModules)
            old[name] = new BsonDocument("v", ReflectionInitialization.GetModuleVersion(type)).ToBson();
        using var stream = new MemoryStream();
        Helpers.SerializeProfileData(old, stream);

        var sides = await ProfilePair.Start(stream.ToArray());

        var missing = from entry in Module.allModules
                      let fresh = Activator.CreateInstance(entry.type)
                      let loaded = sides.Server.GetModule(entry.type, readOnly: true)
                      from member in StoredMembers(entry.type)
                      where member.GetValue(fresh) != null && member.GetValue(loaded) == null
                      select $"{entry.name}.{member.Name}";
        Assert.Empty(missing);
    }

    static IEnumerable<PropertyInfo> StoredMembers(Type module) =>
        module.GetProperties().Where(property => property.SetMethod != null && property.GetIndexParameters().Length == 0);
}
