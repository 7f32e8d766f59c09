namespace Engine;

/// <summary>What an animation moves: the model below its object, if there is one, and whether a player sees any of it.</summary>
sealed class AnimationTarget(SceneObject on)
{
    readonly List<Renderer> _renderers = [];
    ModelParts? _parts;
    ModelPose? _pose;
    int _version = -1;

    /// <summary>Null where there is no model.</summary>
    public ModelPose? Pose
    {
        get
        {
            Refresh();
            return _pose;
        }
    }

    /// <summary>Some renderer was drawn in the last frame. Without any, what is live counts as seen: that is UI.</summary>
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
        if (_version == on.BranchVersion)
            return;
        _version = on.BranchVersion;
        on.AllBelow<Renderer>(inactive: true).CopyTo(_renderers);
        var parts = on.GetBelow<ModelParts>(inactive: true);
        if (parts == _parts)
            return;
        _parts = parts;
        _pose = parts == null ? null : new(parts);
    }
}
