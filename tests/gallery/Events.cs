/*
 * Shows the special events, both in play and as sheets of their pictures. Play sets the player's
 * state, reserves an event by name and has the current run screen play it; some scenes then use
 * the help button of the first choice. The sheets need no game and share out the pictures of all
 * events, twelve to a sheet.
 */
namespace Morvellan.Gallery;

public static class Events
{
    public static void Event(Headless game) => Play(game, "MothLamp");

    public static void EventOpening(Headless game) => Play(game, SpecialEvent.Start);

    /// <summary>Four choices with long texts, for a player whom one of them can kill.</summary>
    public static void EventDeadly(Headless game) => Play(game, "SquirrelArmoury", health: 5);

    public static void EventTooltip(Headless game)
    {
        Play(game, "SnowSmith");
        Playing.OnScreen<SpecialEventButton>().First().Help.Click();
        game.Run(1);
    }

    /// <summary>The mouse rests on the "?" of a choice.</summary>
    public static void EventPointed(Headless game)
    {
        Play(game, "SnowSmith");
        game.Move(Headless.Middle(Playing.OnScreen<SpecialEventButton>().First().Help));
        game.Run(1);
    }

    /// <summary>
    /// Shows the start event as a replica directly in the view, without reserving or playing it.
    /// </summary>
    public static void EventReplica(Headless game) =>
        Visits.Visit(
            game,
            () =>
            {
                var start = SpecialEventManager.GetEvent(SpecialEvent.Start);
                ViewManager.Show<SpecialEventView>().SetReplica(start);
                return Task.CompletedTask;
            }
        );

    public static Node EventPictures1() => Pictures(0);

    public static Node EventPictures2() => Pictures(1);

    public static Node EventPictures3() => Pictures(2);

    public static Node EventPictures4() => Pictures(3);

    public static Node EventPictures5() => Pictures(4);

    /// <summary>
    /// Sheets count from 0, and ElementAt throws if there are too few events to reach one. Pictures
    /// fill two columns row by row: number 5 is in column 1, row 2, at (544, 650). Five sheets hold
    /// up to 60 events, so more would need another scene.
    /// </summary>
    static Node Pictures(int sheet)
    {
        var board = new Board();
        var names = SpecialEventManager.AllEvents.Select(shown => shown.PictureName);
        foreach (var (i, name) in names.Chunk(12).ElementAt(sheet).Index())
            board.Add(
                new EventPicture
                {
                    Scene = name,
                    Size = (532, 300),
                    At = (4 + i % 2 * 540, 10 + i / 2 * 320),
                }
            );
        return board;
    }

    /// <summary>
    /// The event is reserved after Init and before PlayEvent, so that this one is played. Health
    /// and ether are set first, so that the choices meet a player in a known state.
    /// </summary>
    static void Play(Headless game, string name, int health = 62) =>
        Visits.Visit(
            game,
            () =>
            {
                (Player.Health, Player.EtherCount) = (health, 0);
                SpecialEventManager.Init();
                SpecialEventManager.ReserveEvent(name);
                return IRunScreen.Current.PlayEvent();
            }
        );
}
