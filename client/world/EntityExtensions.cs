namespace Corvane;

public static class EntityExtensions
{
    /// <summary>The behaviour that goes with a kind of entity.</summary>
    public static PlayerEntityBehaviour CreateEntity(PlayerEntityData data) => new();
}
