using System.Numerics;
using Corvane.Modules;

namespace Corvane;

/// <summary>Flies the camera to a place, or along a path.</summary>
public class MoveCameraStepData : ScenarioStepData
{
    public MoveCameraStepType type;
    public PositionsWrapper positions = new();
    public CitySceneIdWrapper citySceneId;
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

/// <summary>Where the camera goes.</summary>
public enum MoveCameraStepType
{
    Position = 0,

    /// <summary>To a place in the city.</summary>
    City = 1,

    /// <summary>To something on the farm.</summary>
    Farm = 2,
}

public class PositionsWrapper
{
    public Vector3[] positions = [];

    /// <summary>Along a path of several.</summary>
    public float speed = 1;

    public Easing ease = Easing.OutQuad;

    /// <summary>How much the camera shows; 0 leaves it as it is.</summary>
    public float fromSize;

    /// <inheritdoc cref="fromSize"/>
    public float toSize = 1.2f;
}

public struct CitySceneIdWrapper
{
    public SceneId citySlot;
}
