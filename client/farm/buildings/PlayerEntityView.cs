using Corvane.World;

namespace Corvane.Farm;

/// <summary>How a building of the farm looks. On closed land its model may show a part of its own, such as boards before the windows.</summary>
public sealed class PlayerEntityView(SceneObject model) : EntityView(model)
{
    SceneObject? lockedView => FindPart("lockedView");

    SceneObject? unlockedView => FindPart("unlockedView");

    public void SetLockedState(bool isLocked)
    {
        underVignette = isLocked;
        if (lockedView is not { } closed || unlockedView is not { } open)
            return;
        (closed.Active, open.Active) = (isLocked, !isLocked);
        UpdateState();
    }
}
