/*
 * Counts what a run has achieved and turns the counts into points, using the keys, points and
 * limits in ScoreDef. Achieve adds to the list and holds a score to its limit; the getters compute
 * their results from that same list.
 */
namespace MorvellanLogic;

/// <summary>The score counts of one run.</summary>
public sealed class ScoreData
{
    public List<(int ScoreKey, int Count)> Scores = [];

    /// <summary>Returns false if the score had already reached its limit.</summary>
    public bool Achieve(EScore score, int count)
    {
        int key = ScoreDef.keys[score];
        int place = Scores.FindLastIndex(pair => pair.ScoreKey == key);
        int current = place < 0 ? 0 : Scores[place].Count;
        // Cuts the count to the room that is left: with 40 wins of 42, a count of 5 adds 2 and
        // still returns true.
        count = Math.Min(count, ScoreDef.AchieveLimit[score] - current);
        // A count of zero or less is refused here too.
        if (count < 1)
            return false;
        if (place < 0)
            Scores.Add((key, count));
        else
            Scores[place] = (key, current + count);
        return true;
    }

    public int GetAchieveCount(EScore score)
    {
        int key = ScoreDef.keys[score];
        // Without an entry, Find returns the default pair, whose Count is 0.
        return Scores.Find(pair => pair.ScoreKey == key).Count;
    }

    public (EScore, int)[] GetAllAchieveCount() =>
        [
            .. Scores
                .Where(pair => pair.Count > 0)
                .Select(pair => (ScoreDef.keys[pair.ScoreKey], pair.Count)),
        ];

    public int GetTotalScore() =>
        Scores.Sum(pair => pair.Count * ScoreDef.ScoreValue[ScoreDef.keys[pair.ScoreKey]]);
}
