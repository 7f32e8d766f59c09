namespace Corvane;

/// <summary>Talk to somebody. Whoever plays the talk has to count it: nothing in the rules does.</summary>
public class TalkToNpcStep : SimpleQuestStep;
