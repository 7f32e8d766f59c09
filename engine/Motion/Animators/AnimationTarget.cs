namespace Engine;

/// <summary>Finds the model that an animation moves, and whether the player can see any part of it.</summary>
sealed class AnimationTarget(SceneObject on)
{
    readonly List<Renderer> _renderers = [];
    ModelParts? _parts;
    ModelPose? _pose;
    int _version = -1;

    /// <summary>The pose of the first model on the object or a descendant. Null if there is no model.</summary>
    public ModelPose? Pose
    {
        get
        {
            Refresh();
            return _pose;
        }
    }

    /// <summary>Whether a renderer was visible in the last frame. Without renderers, as in the UI, this equals <see cref="SceneObject.IsLive"/>.</summary>
    public bool IsSeen
    {
        get
        {
            if (!on.IsLive)
                return false;
            Refresh();
            if (_renderers.Count == 0 || App.Window.Gl == null)
                return true;
            foreach (var renderer in _renderers)
                if (renderer.IsVisible)
                    return true;
            return false;
        }
    }

    void Refresh()
    {
        if (_version != on.BranchVersion)
            Search();
    }

    // Separate from Refresh, so that the compiler can inline Refresh, which hundreds of animators need in each frame.
    void Search()
    {
        _version = on.BranchVersion;
        on.AllBelow<Renderer>(inactive: true).CopyTo(_renderers);
        var parts = on.GetBelow<ModelParts>(inactive: true);
        if (parts == _parts)
            return;
        _parts = parts;
        _pose = parts == null ? null : new(parts);
    }
}
