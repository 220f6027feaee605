/*
 * Puts one trouble at a time on a link and takes it off after a random number of inputs. Change
 * counts the trouble down, or rolls for a new one while there is none, and the same count answers
 * IsSound.
 */
namespace Morvellan.Drivers;

/// <summary>Lets a server be slow, refuse calls or lose connections for a while.</summary>
sealed class TroubledServer(FaultyLink link, int seed)
{
    const int OneIn = 150,
        LongestTrouble = 25;

    readonly Random dice = new(seed);
    int remaining;

    /// <summary>Whether every request gets its answer.</summary>
    public bool IsSound => remaining == 0;

    /// <summary>Call this once for each input.</summary>
    public void Change()
    {
        // The input that ends a trouble does not start the next one, since the roll belongs to the
        // other branch.
        if (remaining > 0 && --remaining == 0)
            Recover();
        else if (remaining == 0 && dice.Next(OneIn) == 0)
            Worsen();
    }

    public void Recover()
    {
        remaining = 0;
        link.ReconnectsByItself = false;
        link.LosesRequest = link.LosesAnswer = link.Refuses = null;
        link.IsSlow = false;
    }

    void Worsen()
    {
        // Next excludes its bound, so a trouble is set for 1 to 25 inputs and never for 0.
        remaining = 1 + dice.Next(LongestTrouble);
        switch (dice.Next(4))
        {
            case 0:
                link.LosesRequest = Strikes;
                break;
            case 1:
                link.LosesAnswer = Strikes;
                break;
            case 2:
                link.Refuses = request => request.Contains("\"op\":\"call\"") && Strikes(request);
                break;
            default:
                link.IsSlow = true;
                break;
        }
    }

    bool Strikes(string request) => dice.Next(2) == 0;
}
