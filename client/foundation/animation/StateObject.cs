namespace Corvane;

/// <summary>Shows the object that belongs to the current animation state: a hidden part of the model, or a new object. Most states have none.</summary>
sealed class StateObject
{
    /// <summary>The world rotation of objects that <see cref="FBXState.original"/> creates. It turns their fronts towards the camera.</summary>
    public static readonly Quaternion CopyRotation = Rotation.FromDegrees(0, -45, 0);

    SceneObject? _currentRoot;

    /// <summary>Whether <see cref="FBXState.original"/> has created the object. It is then destroyed when another state follows.</summary>
    bool _isCopy;

    /// <summary>Shows the object of the next state, and hides or destroys that of the previous one.</summary>
    /// <param name="model">The object to which a new object is added.</param>
    public void ChangeRoot(FBXState next, SceneObject model)
    {
        // If both are null, the model itself stays visible, even if the state has an original: its copy can only replace another object.
        if (_currentRoot == next.root)
            return;
        _currentRoot.Alive()?.Active = false;
        if (_isCopy)
            _currentRoot.Alive()?.Destroy();
        _currentRoot = next.root ?? next.original?.Invoke();
        _isCopy = next.root == null && _currentRoot != null;
        if (_isCopy)
            model.AddChild(_currentRoot!).WorldRotation = CopyRotation;
        _currentRoot?.Active = true;
    }
}
