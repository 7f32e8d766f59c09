using System.Numerics;

namespace Corvane;

// The node of the animation in the graph editor, in which designers connect the parts of a tale. Its text says what is animated, and when.
public partial class TaleAnimateData
{
    public override Vector2 editorSize => new(200, 80);

    public override string editorDescription => TargetName is { Length: > 0 } name
        ? $"<b>{Shorten(name)}</b>\nTrigger: <b>{triggerType}</b>\nAnimation name: <b>{animName}</b>"
        : $"<b>Error:</b> {MissingTarget}";

    /// <summary>The name of the animated object's model, or of the building. Null or empty if there is none.</summary>
    string? TargetName => entityType switch
    {
        EntityType.TaleEntity => taleEntity?.view.guid,
        _ => CityData.Instance.GetSlotData(citySlot)?.caption.ToString(),
    };

    /// <summary>What is missing if <see cref="TargetName"/> is null or empty.</summary>
    string MissingTarget => entityType switch
    {
        EntityType.TaleEntity when taleEntity is null => "no tale entity",
        EntityType.CitySlot when citySlot == SceneId.None => "no city slot",
        _ => "something went wrong", // The tale's object has no model, or the lot doesn't exist any more.
    };
}
