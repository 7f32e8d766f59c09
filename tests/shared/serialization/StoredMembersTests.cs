namespace Corvane.Tests;

/// <summary>
/// Compares everything that modules store with <c>storedMembers.txt</c>. Renaming a member or making its setter private compiles, but
/// saved games would lose its value.
/// </summary>
public class StoredMembersTests
{
    const string ListFile = "storedMembers.txt";

    [Fact]
    public void StoredMembersKeepTheirNamesTypesAndNumbers()
    {
        string[] listed = File.ReadAllLines(Path.Combine(AppContext.BaseDirectory, "serialization", ListFile));
        var stored = new StoredTypes();
        foreach (var (_, module) in Module.allModules.Where(entry => entry.type.Assembly == typeof(Module).Assembly))
            stored.Add(module);
        // Quests store these in members that can contain any type.
        stored.Add(typeof(DevelopCityStep.DevelopCityStepData));
        stored.Add(typeof(HaveCityBuildingsStepData));

        string[] lost = [.. listed.Except(stored.Lines)], added = [.. stored.Lines.Except(listed)];
        Assert.True(lost.Length == 0, $"""
            Saved games contain these values, but the game no longer reads them:

            {string.Join('\n', lost)}

            Restore the member's name, type and setter, or the enumeration's number. Change the lines in tests/shared/serialization/{ListFile}
            only if players lose nothing, for example because MigrateInternal converts the old values.
            """);
        Assert.True(added.Length == 0, $"""
            These members are stored from now on, so they must keep their names and types. Add the lines to
            tests/shared/serialization/{ListFile}, in alphabetical order:

            {string.Join('\n', added)}
            """);
    }

    /// <summary>Collects the stored members of types, and of all types that these members contain.</summary>
    sealed class StoredTypes
    {
        readonly HashSet<Type> _seen = [];

        /// <summary>A line for each stored member, such as "Inventory.level: Int32", and for each number of a stored enumeration.</summary>
        public SortedSet<string> Lines { get; } = new(StringComparer.Ordinal);

        public void Add(Type type)
        {
            if (type.ContainsGenericParameters || !_seen.Add(type))
                return;
            if (type.GetElementType() is { } element)
                Add(element);
            // The element types of collections
            for (var ancestor = type; ancestor != null; ancestor = ancestor.BaseType)
                foreach (var argument in ancestor.GetGenericArguments())
                    Add(argument);
            if (type.Assembly != typeof(Module).Assembly || typeof(GameItem).IsAssignableFrom(type))
                return;

            if (type.IsEnum)
                foreach (object value in Enum.GetValues(type))
                    Lines.Add($"{Name(type)}.{value} = {value:D}");
            else if (Serialization.GetSerializer(type, warn: false) is { } serializer && serializer.GetType().Name == typeof(RegularObjectSerializer<>).Name)
                foreach (var member in StoredMembers.Of(type))
                {
                    Lines.Add($"{Name(member.DeclaringType!).Split('<')[0]}.{member.Name}: {Name(StoredMembers.TypeOf(member))}");
                    Add(StoredMembers.TypeOf(member));
                }
            foreach (var derived in type.Assembly.GetTypes().Where(derived => derived.IsSubclassOf(type)))
                Add(derived);
        }

        static string Name(Type type)
        {
            if (type.GetElementType() is { } element)
                return $"{Name(element)}[]";
            string name = type.IsNested ? $"{Name(type.DeclaringType!)}.{type.Name}" : type.Name;
            return type.IsConstructedGenericType ? $"{name.Split('`')[0]}<{string.Join(", ", type.GetGenericArguments().Select(Name))}>" : name;
        }
    }
}
