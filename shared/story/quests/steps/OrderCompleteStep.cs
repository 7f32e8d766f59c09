namespace Corvane;

/// <summary>Complete orders of the board.</summary>
public class OrderCompleteStep : SimpleQuestStep;
