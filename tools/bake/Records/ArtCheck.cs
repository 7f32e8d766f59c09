using System.Collections;
using System.Reflection;
using Engine.Formats;

namespace Corvane.Bake.Records;

/// <summary>Checks that the pictures, models and sounds named by records exist. The file <see cref="List"/> names those that may be missing.</summary>
sealed class ArtCheck(Report report, Predicate<string> hasArt, string folder, PackSet set)
{
    public const string List = "art.txt";

    const string BuiltByCode = "code", StillToCome = "?";

    static readonly Dictionary<Type, FieldInfo[]> Fields = [];

    readonly HashSet<object> _seen = new(ReferenceEqualityComparer.Instance);
    readonly HashSet<string> _told = [];
    readonly Dictionary<string, (SourceLine Source, string State)> _excused = [];

    public void Run()
    {
        foreach (var (source, words) in TextTable.Read(Path.Combine(folder, List)))
            if (words is not [_, BuiltByCode or StillToCome] || !_excused.TryAdd(words[0], (source, words[1])))
                report.Error(source, $"This line must contain a name that isn't on the list yet, followed by '{BuiltByCode}' or '{StillToCome}'.");
        foreach (var item in set.Items)
            Look(item, item);
        foreach (var (name, (source, _)) in _excused)
            report.Error(source, $"'{name}' exists, or no record uses it any more. Delete this line.");
    }

    void Look(GameItemBase item, object? value)
    {
        switch (value)
        {
            case null or string or Delegate or Type:
            case GameItemBase when value != item:
                return;
            case AssetReference reference:
                Check(item, reference);
                return;
            case IEnumerable values:
                foreach (object? part in values)
                    Look(item, part);
                return;
        }
        var type = value.GetType();
        if (type.IsPrimitive || type.IsEnum || type.Namespace?.StartsWith(nameof(Corvane), StringComparison.Ordinal) != true || !_seen.Add(value))
            return;
        foreach (var field in FieldsOf(type))
            if (field.Name != nameof(GameItem.icon) || value != item || HasIcon(item))
                Look(item, field.GetValue(value));
    }

    /// <summary>Whether to check the record's icon: it belongs to something that players can own, to a character or to an event.</summary>
    static bool HasIcon(GameItemBase item) => item switch
    {
        // The town week is shown as a newspaper and needs no icon of its own.
        CoreEventPromoData => false,
        CharacterData or EventData => true,
        _ => item is GameItem owned && ItemStackExtensions.GetStackType(owned) != StackType.Nothing,
    };

    static FieldInfo[] FieldsOf(Type type)
    {
        if (Fields.TryGetValue(type, out var fields))
            return fields;
        var own = type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly);
        return Fields[type] = type.BaseType is { } parent && parent != typeof(object) ? [.. FieldsOf(parent), .. own] : own;
    }

    void Check(GameItemBase item, AssetReference reference)
    {
        var (ending, maker) = reference switch
        {
            AssetReferenceSprite => (".sprite", "a list in content/icons"),
            AssetReferenceAudioClip => (SoundFile.Ending, "tools/bake/Sounds/Effects.cs"),
            AssetReferenceGameObject => (ModelFile.Ending, "one of the files tools/bake/Models/ModelCatalog*.cs"),
            _ => default,
        };
        if (ending is null || reference.guid.Length == 0)
            return;
        // A name without a number can refer to several numbered assets, such as pine1 and pine2.
        if (hasArt(reference.guid + ending) || hasArt(reference.guid + 1 + ending) || !_told.Add(reference.guid + ending))
            return;

        string what = $"{ending[1..]} '{reference.guid}'";
        if (_excused.Remove(reference.guid, out var excuse))
        {
            if (excuse.State == StillToCome)
                report.Missing(excuse.Source, what);
            return;
        }
        var error = set.ErrorIn(item, "");
        report.Error(new(Path.Combine(folder, error.File), error.Line), $"'{item.name}' needs the {what}, which doesn't exist. Add it to {maker}.");
    }
}
