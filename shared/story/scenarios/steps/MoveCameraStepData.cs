using System.Numerics;
using Corvane.Modules;

namespace Corvane;

/// <summary>Moves the camera to a position, a building or an object on the farm, or along a path.</summary>
public class MoveCameraStepData : ScenarioStepData
{
    /// <summary>The kind of target, which determines the member that contains it. The sizes and easing always come from <see cref="positions"/>.</summary>
    public MoveCameraStepType type;

    /// <summary>The position or path for <see cref="MoveCameraStepType.Position"/>. The camera jumps to the beginning of a path.</summary>
    public PositionsWrapper positions = new();

    /// <summary>The lot for <see cref="MoveCameraStepType.City"/>.</summary>
    public CitySceneIdWrapper citySceneId;

    /// <summary>The object for <see cref="MoveCameraStepType.Farm"/>.</summary>
    public PlayerEntityData? entityData;

    public override string editorDescription => type switch
    {
        MoveCameraStepType.Farm => "Move Camera to " + Bold(entityData?.caption),
        MoveCameraStepType.City => "Move Camera to " + Bold(CityData.Instance.GetSlotData(citySceneId.citySlot)?.caption),
        MoveCameraStepType.Position when positions.positions.Length > 1 => "Move Camera by Path",
        _ => $"Move Camera to {type}",
    };

    public override bool canTest => type switch
    {
        MoveCameraStepType.Farm => PlayerMap.InstanceReadonly.objects.CountOf(entityData) > 0,
        MoveCameraStepType.City => PlayerCity.InstanceReadonly.IsSlotUnlocked(citySceneId.citySlot),
        _ => true,
    };

    public override bool Validate(out string? error) => type switch
    {
        MoveCameraStepType.Farm when entityData is null => Fail("No entity", out error),
        MoveCameraStepType.City when citySceneId.citySlot == SceneId.None => Fail("No entity", out error),
        MoveCameraStepType.Position when positions.positions.Length == 0 => Fail("No positions", out error),
        MoveCameraStepType.Position when positions is { positions.Length: > 1, speed: <= 0 } => Fail("Invalid speed", out error),
        _ => base.Validate(out error),
    };
}

/// <summary>The kinds of targets to which the camera can move.</summary>
public enum MoveCameraStepType
{
    Position = 0,

    /// <summary>A building in the town.</summary>
    City = 1,

    /// <summary>An object on the farm.</summary>
    Farm = 2,
}

public class PositionsWrapper
{
    public Vector3[] positions = [];

    /// <summary>The average speed in cells per second. Only used for a path with several positions.</summary>
    public float speed = 1;

    public Easing ease = Easing.OutQuad;

    /// <summary>Half the height of the view at the start of the movement, in world units. 0 keeps the current size.</summary>
    public float fromSize;

    /// <summary>Half the height of the view at the end of the movement, in world units. 0 keeps the current size.</summary>
    public float toSize = 1.2f;

    /// <summary>The <see cref="fromSize"/>, or null to keep the current size.</summary>
    public float? StartSize => fromSize == 0 ? null : fromSize;

    /// <summary>The <see cref="toSize"/>, or null to keep the current size.</summary>
    public float? EndSize => toSize == 0 ? null : toSize;
}

public struct CitySceneIdWrapper
{
    public SceneId citySlot;
}
