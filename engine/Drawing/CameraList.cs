namespace Engine;

/// <summary>The running cameras.</summary>
sealed class CameraList
{
    readonly List<Camera> _cameras = [];

    /// <summary>The one that was enabled first.</summary>
    public Camera? First => _cameras.Count > 0 ? _cameras[0] : null;

    public void Add(Camera camera) => _cameras.Add(camera);

    public void Remove(Camera camera) => _cameras.Remove(camera);

    /// <summary>Fills the list with all of them by their order; equal ones as they were enabled.</summary>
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
