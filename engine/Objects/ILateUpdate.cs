namespace Engine;

/// <summary>Runs after all updates, tweens and animators: followers, cameras.</summary>
public interface ILateUpdate
{
    void LateUpdate();
}
