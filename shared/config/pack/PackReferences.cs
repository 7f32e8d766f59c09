using System.Globalization;

namespace Corvane;

/// <summary>Finds records, and parts of records, to which content files refer by name.</summary>
sealed class PackReferences(PackNames names)
{
    public object FindRecord(Type type, PackNode node) => names.Find(node, Name(node), type).Value;

    /// <summary>Finds the component that a content file refers to: by its number in the same record, or by <c>record#number</c> in another one.</summary>
    public GameItemComponent FindComponent(Type type, PackNode node, PackRecord record)
    {
        string[] parts = node.Text.Split('#');
        var container = parts.Length == 1 ? record : names.Find(node, parts[0], typeof(GameItemContainer));
        string number = parts[^1];
        foreach (var (component, _) in container.Components)
            if (type.IsInstanceOfType(component) && ((int)component.fileId).ToString(CultureInfo.InvariantCulture) == number)
                return component;
        throw new PackValueException(node, $"{container.FullName} has no {PackClasses.NameOf(type)} with the number {number}");
    }

    /// <summary>Finds an object on the map of an expedition, written <c>map#number</c>.</summary>
    public SceneIdRef FindMapObject(PackNode node) =>
        Name(node).Split('#') is [var map, var text] && int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out int id)
            ? new() { scene = (SceneData)names.Find(node, map, typeof(SceneData)).Value, id = (SceneId)id }
            : throw new PackValueException(node, $"'{node.Text}' is not an object on a map, such as upriverLand#12");

    /// <summary>Finds a slot of the town, written as the slot's number or name.</summary>
    public SceneId FindSlot(PackNode node)
    {
        var number = node.Kind == PackNodeKind.Number ? node : names.Find(node, Name(node), typeof(CitySlotInstanceData)).Node["sceneId"];
        return int.TryParse(number?.Text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int id)
            ? (SceneId)id
            : throw new PackValueException(node, $"'{node.Text}' has no sceneId");
    }

    static string Name(PackNode node) => PackSimpleValues.Expect(node, PackNodeKind.Text, "the name of a record").Text;
}
