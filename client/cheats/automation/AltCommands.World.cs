using Corvane.Farm;
using Corvane.World;

namespace Cheats;

// Commands that move the camera and find positions on the farm. The position of a farm cell is its corner with the lowest x and y.
public static partial class AltCommands
{
    [AltVorn("Move camera")]
    public static void MoveCameraTo(float positionX, float positionY, float positionZ)
    {
        var position = new Vector3(positionX, positionY, positionZ);
        StartAndLog("Move camera", $"{position}", async () => await WorldController.Instance!.CameraController.MoveCameraTo(position));
    }

    /// <summary>Returns the cell with the lowest x and y that an object covers. If no object on the farm has this ID, logs that and returns null.</summary>
    [AltVorn("Get Cell Position")]
    public static Vector2Int? GetCellPosition(int instanceId)
    {
        if (GameScenePlayerMap.Get()?.GetEntity((SceneId)instanceId) is { } entity)
            return new(entity.RectInt.x, entity.RectInt.y);
        Log($"No object with instance id {instanceId}");
        return null;
    }

    /// <summary>Returns where a farm cell is on the screen, in pixels from the lower left corner of the window.</summary>
    [AltVorn("Get Screen Position")]
    public static (float x, float y) GetScreenPosition(int screenCellX, int screenCellY)
    {
        var point = WorldController.Instance!.WorldToScreenPos(FieldSpace.ToWorld(new(screenCellX, screenCellY)));
        return (point.X, point.Y);
    }

    [AltVorn("Convert cell point to world position")]
    public static (float x, float y, float z) CellToWorldPosition(int cellX, int cellY)
    {
        var position = FieldSpace.ToWorld(new(cellX, cellY));
        return (position.X, position.Y, position.Z);
    }
}
