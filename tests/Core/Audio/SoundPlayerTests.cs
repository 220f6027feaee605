/*
 * Checks how a SoundPlayer keeps, fades and frees its music. Its bgmList begins with the current
 * piece, and Stack writes the list out as names, so that "b a" means b with a beneath it. The
 * player sits in a headless game, and the tests move time on with Step and Run to see a fade
 * before, during or after its end. The clips are shared, while each test gets a game and a player
 * of its own.
 */
namespace Morvellan.Tests;

public class SoundPlayerTests
{
    static readonly AudioClip a = Clip("a"),
        b = Clip("b"),
        c = Clip("c");

    readonly Headless game = new();
    readonly SoundPlayer player = new() { audioBundle = new([a, b, c]) };

    public SoundPlayerTests() => game.Open(new Node { Components = [player] });

    static AudioClip Clip(string name)
    {
        var clip = new AudioClip(name, () => new(1));
        // Waits here, so that the tests do not depend on when a clip is ready.
        clip.Prepare().Wait();
        return clip;
    }

    string Stack => string.Join(' ', player.bgmList.Select(music => music.name));

    [Fact]
    public void New_music_fades_in_over_the_old_and_three_pieces_stay()
    {
        foreach (var clip in new[] { a, b, c })
            player.PlayNewBGM([clip], fade: 1);
        // The list is c b a by now, so this is a. The fourth piece pushes it out and leaves b c b.
        var oldest = player.bgmList[^1];
        player.PlayNewBGM([b], fade: 1);
        game.Step();
        Assert.Equal("b c b", Stack);
        Assert.False(oldest.gameObject.Exists());
        Assert.True(player.bgmList[1].isPlaying);
        // Just longer than the fade of 1, after which the old piece is silent and no longer plays.
        game.Run(1.1f);
        Assert.Equal((1, 0), (player.currentBGM!.volume, player.bgmList[1].volume));
        Assert.False(player.bgmList[1].isPlaying);
    }

    [Fact]
    public void Music_goes_back_to_what_played_before_and_frees_what_it_leaves()
    {
        player.PlayNewBGM([a], fade: 0);
        // Nothing lies beneath a, so going back has to leave it in place.
        player.PlayPreviousBGM(fade: 0);
        Assert.Equal("a", player.currentBGM!.name);
        player.PlayNewBGM([b], fade: 0);
        game.Run(.5f);
        // Kept, because b leaves the list at once but sounds on until its fade of .2 is over.
        var left = player.currentBGM!;
        player.PlayPreviousBGM(fade: .2f);
        game.Step();
        Assert.Equal("a", Stack);
        // With b having played for .5, a time below .1 shows that a did not run on beneath it.
        Assert.True(player.currentBGM is { name: "a", isPlaying: true, time: < .1f });
        Assert.True(left.isPlaying);
        game.Run(.3f);
        Assert.False(left.gameObject.Exists());
    }

    [Fact]
    public void Stopped_music_is_the_one_that_plays_again()
    {
        player.PlayNewBGM([a], fade: 0);
        player.PlayNewBGM([b], fade: 0);
        player.StopCurrentBGM(fade: 1);
        // Halfway through the fade, b is still in front, so going back resumes b and not a.
        game.Run(.5f);
        player.PlayPreviousBGM(fade: 1);
        Assert.Equal("b a", Stack);
        // No time has passed since the call, so the volume is still 0, where the new fade begins.
        Assert.True(player.currentBGM is { name: "b", isPlaying: true, volume: 0 });
    }

    [Theory]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void Stacked_music_waits_for_its_turn(bool ignoresStack, bool plays)
    {
        player.PlayNewBGM([a], fade: 0);
        // Puts b beneath a. When a goes, b becomes the current piece either way, but stays silent
        // if ignoresStack is true.
        player.StackNewBGM([b], ignorePlayByStack: ignoresStack);
        Assert.Equal("a", player.currentBGM!.name);
        player.PlayPreviousBGM(fade: 0);
        Assert.Equal("b", player.currentBGM!.name);
        Assert.Equal(plays, player.currentBGM.isPlaying);
    }

    [Fact]
    public void Layers_play_together_and_a_random_piece_alone()
    {
        player.PlayNewBGM([a, b], fade: 0);
        game.Run(.3f);
        // Both layers must be at the same place, within .03, after running for .3.
        Assert.All(
            player.currentBGM!.audioSources!,
            source => Assert.Equal(.3f, source.Time, .03f)
        );
        player.currentBGM.volume = .5f;
        Assert.All(player.currentBGM.audioSources!, source => Assert.Equal(.5f, source.Volume));
        player.PlayNewBGM([a, b, c], fade: 0, playRandom: true);
        // Which of the three is picked is left open; only their number is checked.
        Assert.Single(player.currentBGM!.audioSources!);
    }

    [Fact]
    public void Missing_music_changes_nothing()
    {
        player.PlayNewBGMByPath(["a"], fade: 0);
        // Unknown names, an empty list and null must each leave a as the only piece.
        player.PlayNewBGMByPath(["none", "neither"], fade: 0);
        player.PlayNewBGM([], fade: 0);
        player.PlayVideoBGM(null, fade: 0);
        player.PlaySFX(null);
        Assert.Equal("a", Stack);
        Assert.Equal("a", player.currentBGM!.name);
    }

    [Fact]
    public void The_first_player_stays()
    {
        var second = new Node { Components = [new SoundPlayer()] };
        game.Open(second);
        game.Step();
        // The second player's whole node goes, not just the component.
        Assert.False(second.Exists());
        Assert.Same(player, SoundPlayer.Instance);
    }
}
