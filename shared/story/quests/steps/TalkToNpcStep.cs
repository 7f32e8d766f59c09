namespace Corvane;

/// <summary>A task to talk to a character. No code counts the conversations yet.</summary>
public class TalkToNpcStep : SimpleQuestStep;
