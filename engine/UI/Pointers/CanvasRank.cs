namespace Engine;

/// <summary>The values that decide which of two canvases is in front. Sorting by this rank puts the front canvas first.</summary>
/// <param name="Canvas">The canvas.</param>
/// <param name="Camera">The order of the camera that shows the canvas. Canvases on the screen have the highest one.</param>
/// <param name="Layer">The level of the sorting layer.</param>
/// <param name="Order">The order within the sorting layer.</param>
/// <param name="Distance">The distance from the camera, for canvases in the world. Otherwise 0.</param>
/// <param name="Index">The position in the list of all canvases: those that were enabled later have a higher one.</param>
readonly record struct CanvasRank(Canvas Canvas, int Camera, int Layer, int Order, float Distance, int Index) : IComparable<CanvasRank>
{
    public static CanvasRank Of(Canvas canvas, int index)
    {
        var camera = canvas.Viewer;
        float distance = camera != null && canvas.Space == CanvasSpace.World
            ? Vector3.Dot(canvas.Object.WorldPosition - camera.Object.WorldPosition, camera.Object.Forward)
            : 0;
        return new(canvas, camera?.Order ?? int.MaxValue, canvas.LayerInUse.Level, canvas.OrderInUse, distance, index);
    }

    /// <summary>Compares by the later camera, then the higher layer, the higher order, the smaller distance, and last the higher index.</summary>
    public int CompareTo(CanvasRank other)
    {
        int result = other.Camera.CompareTo(Camera);
        if (result == 0)
            result = other.Layer.CompareTo(Layer);
        if (result == 0)
            result = other.Order.CompareTo(Order);
        if (result == 0)
            result = Distance.CompareTo(other.Distance);
        return result == 0 ? other.Index.CompareTo(Index) : result;
    }
}
