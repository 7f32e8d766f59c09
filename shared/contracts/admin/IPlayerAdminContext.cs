namespace Corvane.Contracts;

/// <summary>Administrative access to one player.</summary>
public interface IPlayerAdminContext : IContext
{
    Task<PlayerAdminSharedResultMessage> HandlePlayerAdminMessage(PlayerAdminSharedMessage message);
}

/// <summary>Administrative access to the whole game.</summary>
public interface IGlobalAdminContext : IContext
{
    Task<IAdminSharedMessage> Handle(GlobalAdminSharedMessage message);
}
