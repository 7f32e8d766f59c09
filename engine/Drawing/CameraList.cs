namespace Engine;

/// <summary>All cameras that are running (<see cref="Component.IsRunning"/>).</summary>
sealed class CameraList
{
    readonly List<Camera> _cameras = [];

    /// <summary>The camera in the list that was enabled first, or null if the list is empty.</summary>
    public Camera? First => _cameras.Count > 0 ? _cameras[0] : null;

    public void Add(Camera camera) => _cameras.Add(camera);

    public void Remove(Camera camera) => _cameras.Remove(camera);

    /// <summary>Replaces the content of a list with all cameras, sorted by <see cref="Camera.Order"/>, then by the time at which they were enabled.</summary>
    public void CopyOrdered(List<Camera> ordered)
    {
        ordered.Clear();
        foreach (var camera in _cameras)
        {
            int at = ordered.Count;
            while (at > 0 && ordered[at - 1].Order > camera.Order)
                at--;
            ordered.Insert(at, camera);
        }
    }
}
