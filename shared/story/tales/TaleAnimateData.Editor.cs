using System.Numerics;

namespace Corvane;

// How the designers' graph editor shows the animation.
public partial class TaleAnimateData
{
    public override Vector2 editorSize => new(200, 80);

    public override string editorDescription => TargetName is { Length: > 0 } name
        ? $"<b>{Shorten(name)}</b>\nTrigger: <b>{triggerType}</b>\nAnimation name: <b>{animName}</b>"
        : "<b>Error:</b> " + entityType switch
        {
            EntityType.TaleEntity when taleEntity is null => "no tale entity",
            EntityType.CitySlot when citySlot == SceneId.None => "no city slot",
            _ => "something went wrong",
        };

    /// <summary>The name of the animated object's model, or of the building. Null or empty if there is none.</summary>
    string? TargetName => entityType == EntityType.TaleEntity ? taleEntity?.view.guid : CityData.Instance.GetSlotData(citySlot)?.caption.ToString();
}
