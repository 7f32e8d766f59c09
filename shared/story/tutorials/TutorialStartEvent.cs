/*
 * Carries a tutorial's id to whatever handles this server event.
 */
namespace Corvane;

public readonly record struct TutorialStartEvent(TutorialId id) : IServerEvent;
