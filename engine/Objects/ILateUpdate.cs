namespace Engine;

/// <summary>Implemented by components that must run after all updates, tweens and animators of a frame, for example to follow another object.</summary>
public interface ILateUpdate
{
    void LateUpdate();
}
