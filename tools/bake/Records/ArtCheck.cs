using System.Collections;
using System.Reflection;
using Engine.Formats;

namespace Corvane.Bake.Records;

/// <summary>Checks that the pictures, models and sounds named by records exist. The file <see cref="List"/> names those that may be missing.</summary>
/// <param name="report">Receives the errors.</param>
/// <param name="hasArt">Returns whether a file or sprite exists, such as <c>bakery.model</c> or <c>wheat.sprite</c>.</param>
/// <param name="folder">The folder with the content files.</param>
/// <param name="set">The records.</param>
sealed class ArtCheck(Report report, Predicate<string> hasArt, string folder, PackSet set)
{
    public const string List = "art.txt";

    /// <summary>The two reasons in the list for missing art: the game's code builds it, or it still has to be created.</summary>
    const string BuiltByCode = "code", StillToCome = "?";

    static readonly Dictionary<Type, FieldInfo[]> Fields = [];

    /// <summary>All objects that were visited. Records can contain the same object several times.</summary>
    readonly HashSet<object> _visited = new(ReferenceEqualityComparer.Instance);

    /// <summary>The missing files and sprites that were already handled, so that each is reported only once.</summary>
    readonly HashSet<string> _handled = [];

    /// <summary>The lines of the list, by the name of the art. A line is removed as soon as it has excused something.</summary>
    readonly Dictionary<string, (SourceLine Source, string Reason)> _excuses = [];

    public void Run()
    {
        ReadExcuses();
        foreach (var record in set.Items)
            Visit(record, record);
        foreach (var (name, (source, _)) in _excuses)
            report.Error(source, $"'{name}' exists, or no record uses it any more. Delete this line.");
    }

    void ReadExcuses()
    {
        foreach (var (source, words) in TextTable.Read(Path.Combine(folder, List)))
        {
            bool isValid = words is [_, BuiltByCode or StillToCome];
            if (!isValid || !_excuses.TryAdd(words[0], (source, words[1])))
                report.Error(source, $"This line must contain a name that isn't on the list yet, followed by '{BuiltByCode}' or '{StillToCome}'.");
        }
    }

    /// <summary>Checks all references to art in a value of a record, and in everything that it contains.</summary>
    /// <remarks>Other records that the value refers to are left out, because they are visited on their own.</remarks>
    void Visit(GameItemBase record, object? value)
    {
        switch (value)
        {
            case null or string or Delegate or Type:
            case GameItemBase when value != record:
                return;
            case AssetReference reference:
                CheckExists(record, reference);
                return;
            case IEnumerable values:
                foreach (object? part in values)
                    Visit(record, part);
                return;
        }
        // Only the game's own classes have fields with references.
        var type = value.GetType();
        bool isOwnClass = !type.IsPrimitive && !type.IsEnum && type.Namespace?.StartsWith(nameof(Corvane), StringComparison.Ordinal) == true;
        if (!isOwnClass || !_visited.Add(value))
            return;
        foreach (var field in GetFields(type))
        {
            bool isOwnIcon = value == record && field.Name == nameof(GameItem.icon);
            if (!isOwnIcon || NeedsIcon(record))
                Visit(record, field.GetValue(value));
        }
    }

    /// <summary>Whether the record needs an icon: it is something that players can own, a character or an event.</summary>
    static bool NeedsIcon(GameItemBase record) => record switch
    {
        // The town week is shown as a newspaper and needs no icon of its own.
        CoreEventPromoData => false,
        CharacterData or EventData => true,
        _ => record is GameItem owned && ItemStackExtensions.GetStackType(owned) != StackType.Nothing,
    };

    /// <summary>Returns all fields of a class, including private ones and those of its base classes.</summary>
    static FieldInfo[] GetFields(Type type)
    {
        if (Fields.TryGetValue(type, out var fields))
            return fields;
        var own = type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly);
        return Fields[type] = type.BaseType is { } parent && parent != typeof(object) ? [.. GetFields(parent), .. own] : own;
    }

    void CheckExists(GameItemBase record, AssetReference reference)
    {
        // The ending of the file or sprite, and where developers add one.
        var (ending, source) = reference switch
        {
            AssetReferenceSprite => (".sprite", "a list in content/icons"),
            AssetReferenceAudioClip => (SoundFile.Ending, "tools/bake/Sounds/Effects.cs"),
            AssetReferenceGameObject => (ModelFile.Ending, "one of the files tools/bake/Models/ModelCatalog*.cs"),
            _ => default,
        };
        string name = reference.guid;
        if (ending is null || name.Length == 0)
            return;
        // A name without a number can refer to several numbered assets, such as pine1 and pine2.
        bool exists = hasArt(name + ending) || hasArt(name + 1 + ending);
        if (exists || !_handled.Add(name + ending))
            return;

        string what = $"{ending[1..]} '{name}'";
        if (_excuses.Remove(name, out var excuse))
        {
            if (excuse.Reason == StillToCome)
                report.Missing(excuse.Source, what);
            return;
        }
        var error = set.ErrorIn(record, "");
        report.Error(new(Path.Combine(folder, error.File), error.Line), $"'{record.name}' needs the {what}, which doesn't exist. Add it to {source}.");
    }
}
