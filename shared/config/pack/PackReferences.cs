using System.Globalization;

namespace Corvane;

/// <summary>Finds what content files refer to: records by their names, and parts of records by their numbers.</summary>
/// <remarks>Unknown names and components cause a <see cref="PackValueException"/>. The numbers of slots and map objects aren't checked here.</remarks>
sealed class PackReferences(PackNames names)
{
    public object FindRecord(Type type, PackNode node) => Find(type, node).Value;

    /// <summary>Finds a component, written <c>record#number</c>, or only as its number if it belongs to the same record.</summary>
    /// <param name="type">The class of the component.</param>
    /// <param name="node">The reference.</param>
    /// <param name="record">The record that contains the reference.</param>
    public GameItemComponent FindComponent(Type type, PackNode node, PackRecord record)
    {
        var (container, number) = node.Text.Split('#') is [var name, var part]
            ? (names.Find(node, name, typeof(GameItemContainer)), part)
            : (record, node.Text);
        int? id = ToId(number);
        foreach (var (component, _) in container.Components)
            if (type.IsInstanceOfType(component) && (int)component.fileId == id)
                return component;
        throw new PackValueException(node, $"{container.FullName} has no {PackClasses.NameOf(type)} with the number {number}");
    }

    /// <summary>Finds an object on the map of an expedition, written <c>map#number</c>.</summary>
    public SceneIdRef FindMapObject(PackNode node) =>
        ExpectName(node).Split('#') is [var map, var number] && ToId(number) is { } id
            ? new() { scene = (SceneData)names.Find(node, map, typeof(SceneData)).Value, id = (SceneId)id }
            : throw new PackValueException(node, $"'{node.Text}' is not an object on a map, such as upriverLand#12");

    /// <summary>Returns the id of a town slot or map object, written as its number. Slots can also be written as their name.</summary>
    public SceneId FindSlot(PackNode node)
    {
        // The fields of the slot's record may not be set yet, so its number comes from the content file.
        var number = node.Kind == PackNodeKind.Number ? node : Find(typeof(CitySlotInstanceData), node).Node["sceneId"];
        return ToId(number?.Text) is { } id ? (SceneId)id : throw new PackValueException(node, $"'{node.Text}' has no sceneId");
    }

    PackRecord Find(Type type, PackNode node) => names.Find(node, ExpectName(node), type);

    static string ExpectName(PackNode node) => PackSimpleValues.Expect(node, PackNodeKind.Text, "the name of a record").Text;

    /// <summary>Returns the number of a component, slot or map object, or null if the text isn't a number.</summary>
    static int? ToId(string? text) => int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int id) ? id : null;
}
