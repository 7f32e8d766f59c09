using System.Collections;
using System.Reflection;
using Engine.Formats;

namespace Corvane.Bake.Records;

/// <summary>Looks whether the pictures, models and sounds that the records name exist.</summary>
sealed class ArtCheck(StepOutput output, string folder, PackSet set)
{
    static readonly Dictionary<Type, FieldInfo[]> Fields = [];

    readonly HashSet<object> _seen = new(ReferenceEqualityComparer.Instance);
    readonly HashSet<string> _told = [];

    public void Run()
    {
        foreach (var item in set.Items)
            Look(item, item);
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
            if (field.Name != nameof(GameItem.icon) || HasIcon(item))
                Look(item, field.GetValue(value));
    }

    /// <summary>Every record could have an icon, but only what players can own is shown by it.</summary>
    static bool HasIcon(GameItemBase item) => item is GameItem owned && ItemStackExtensions.GetStackType(owned) != StackType.Nothing;

    static FieldInfo[] FieldsOf(Type type)
    {
        if (Fields.TryGetValue(type, out var fields))
            return fields;
        var own = type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly);
        return Fields[type] = type.BaseType is { } parent && parent != typeof(object) ? [.. FieldsOf(parent), .. own] : own;
    }

    void Check(GameItemBase item, AssetReference reference)
    {
        string? ending = reference switch
        {
            AssetReferenceSprite => ".sprite",
            AssetReferenceAudioClip => SoundFile.Ending,
            AssetReferenceGameObject => ModelFile.Ending,
            _ => null,
        };
        if (ending is null || reference.guid.Length == 0)
            return;
        // Of several that only differ by a number at the end, the plain name means any.
        if (output.HasArt(reference.guid + ending) || output.HasArt(reference.guid + 1 + ending) || !_told.Add(reference.guid + ending))
            return;

        var place = set.ErrorIn(item, "");
        var source = new SourceLine(Path.Combine(folder, place.File), place.Line);
        // A record's own art may come later, and objects may be built by the game's code. Anything else is a slip of the pen.
        if (reference.guid == item.name || reference is AssetReferenceGameObject)
            output.Report.Missing(source, $"{ending[1..]} '{reference.guid}'");
        else
            output.Report.Error(source, $"'{item.name}' names the {ending[1..]} '{reference.guid}', which doesn't exist.");
    }
}
