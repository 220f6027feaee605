namespace MorvellanLogic;

/// <summary>The experience that a run earns on top of its score.</summary>
partial class ClientData
{
    static readonly float[] expFactors = [-.5f, 0, .5f, 1, 1.5f, 2, 2];

    public static int GetBonusExpFromDifficulty(int score, int difficulty) =>
        (int)MathF.Floor(score * expFactors.ElementAtOrDefault(difficulty));

    public static int GetBonusExpFromGatewayLevel(int score, int gatewayLevel) =>
        gatewayLevel < 0 ? 0 : (int)Math.Floor(score * gatewayLevel * .02);

    /// <summary>The score plus both bonuses.</summary>
    public static int GetRunExp(int score, int difficulty, int gatewayLevel) =>
        score
        + GetBonusExpFromDifficulty(score, difficulty)
        + GetBonusExpFromGatewayLevel(score, gatewayLevel);
}
