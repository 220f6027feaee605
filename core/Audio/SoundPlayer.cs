/*
 * Keeps a stack of music and one source each for effects and interface sounds, on child nodes made
 * in OnCreate. New music first stops the current piece, so that the two fades overlap; then it
 * goes to the front of bgmList, and PlayOnTop makes it current, starts it and trims the stack.
 * PlayPreviousBGM goes the other way: it removes the current piece and starts the one now in front
 * from its beginning.
 */
namespace MorvellanCore;

/// <summary>
/// Plays all sounds and music. Music is kept on a small stack, so that a closing screen can return
/// to the previous piece.
/// </summary>
public sealed class SoundPlayer : Component
{
    /// <summary>
    /// Enforced only when a piece starts through PlayOnTop, so StackNewBGM can leave the list
    /// longer for a while.
    /// </summary>
    const int MaxStackSize = 3;

    /// <summary>The bundle in which clips are looked up by path.</summary>
    public AudioBundle? audioBundle;

    public Node? sfxGameObject,
        uiSoundGameObject;

    public AudioSource? sfxAudioSource,
        uiSoundAudioSource;

    public Mixer audioMixer = new();

    /// <summary>The music stack, newest first.</summary>
    public readonly List<MorvellanBGM> bgmList = [];

    /// <summary>
    /// Not necessarily bgmList[0]: it is null after StopCurrentBGM, and StackNewBGM puts a piece in
    /// front without changing it.
    /// </summary>
    public MorvellanBGM? currentBGM;

    public static SoundPlayer? Instance => Only<SoundPlayer>.Instance;

    public MixerGroup MasterAudioMixerGroup => audioMixer.Master;
    public MixerGroup BGMAudioMixerGroup => audioMixer.Music;
    public MixerGroup SFXAudioMixerGroup => audioMixer.Effects;
    public MixerGroup UIAudioMixerGroup => audioMixer.Interface;

    public void PlaySFX(AudioClip? clip) => sfxAudioSource?.PlayOnce(clip);

    public void PlayUISound(AudioClip? clip) => uiSoundAudioSource?.PlayOnce(clip);

    /// <summary>
    /// Sets the volume of the effects source. The player's volume setting is on the mixer.
    /// </summary>
    public void SetSFXVolume(float vol) => sfxAudioSource?.Volume = vol;

    public void PlayNewBGM(
        AudioClip[]? clips,
        float fade,
        bool playRandom = false,
        bool ignorePlayByStack = false
    )
    {
        // Checked before the stop, so that a call without clips leaves the current music playing.
        if (clips is not { Length: > 0 })
            return;
        StopCurrentBGM(fade);
        PlayOnTop(Push(clips, playRandom, ignorePlayByStack), fade);
    }

    /// <summary>
    /// Pushes music onto the stack without playing it; PlayPreviousBGM starts it.
    /// </summary>
    public void StackNewBGM(
        AudioClip[]? clips,
        bool playRandom = false,
        bool ignorePlayByStack = false
    )
    {
        if (clips is { Length: > 0 })
            Push(clips, playRandom, ignorePlayByStack);
    }

    public void PlayNewBGMByPath(
        string[]? clippaths,
        float fade,
        bool playRandom = false,
        bool ignorePlayByStack = false
    ) => PlayNewBGM(Load(clippaths), fade, playRandom, ignorePlayByStack);

    public void StackNewBGMByPath(
        string[]? clippaths,
        bool playRandom = false,
        bool ignorePlayByStack = false
    ) => StackNewBGM(Load(clippaths), playRandom, ignorePlayByStack);

    public void PlayVideoBGM(VideoPlayer? player, float fade, bool ignorePlayByStack = false)
    {
        if (player == null)
            return;
        StopCurrentBGM(fade);
        var music = new MorvellanBGM();
        music.Init(player, BGMAudioMixerGroup, Owner, ignorePlayByStack);
        bgmList.Insert(0, music);
        PlayOnTop(music, fade);
    }

    /// <summary>Stops the current music but leaves it on the stack.</summary>
    public void StopCurrentBGM(float fade)
    {
        currentBGM?.Stop(fade);
        currentBGM = null;
    }

    public void PlayPreviousBGM(float fade)
    {
        // The only piece on the stack is not removed, since there would be nothing to return to.
        if (bgmList.Count < 2)
            return;
        if (currentBGM is { } leaving)
        {
            // Removed by reference, as it may not be in front: with B current and C stacked on it,
            // [C, B] becomes [C], and C starts below.
            bgmList.Remove(leaving);
            StopCurrentBGM(fade);
            // StopCurrentBGM has just set fadeStop. The node must outlive that tween, which ends
            // with it; destroying it now would cut the fade-out short.
            leaving.fadeStop!.Then(leaving.gameObject!.Destroy);
        }
        currentBGM = bgmList[0];
        currentBGM.time = 0;
        currentBGM.PlayByStack(fade);
    }

    protected override void OnCreate()
    {
        if (!Only<SoundPlayer>.KeepFirst(this))
            return;
        // A node that is already set is kept, and then its source must be set as well, because it
        // is created only along with the node.
        sfxGameObject ??= Child("SFX", sfxAudioSource = new() { Output = SFXAudioMixerGroup });
        uiSoundGameObject ??= Child(
            "UI Sound",
            uiSoundAudioSource = new() { Output = UIAudioMixerGroup }
        );
    }

    protected override void OnDestroy() => sfxGameObject?.Destroy();

    Node Child(string name, AudioSource source) =>
        Owner.Add(new Node { Name = name, Components = [source] });

    /// <summary>
    /// Paths without a clip are dropped. If none is left, or there is no bundle, the result is
    /// empty and the callers change nothing.
    /// </summary>
    AudioClip[] Load(string[]? clippaths) =>
        [.. (clippaths ?? []).Select(path => audioBundle?.Load(path)).OfType<AudioClip>()];

    MorvellanBGM Push(AudioClip[] clips, bool playRandom, bool ignorePlayByStack)
    {
        var music = new MorvellanBGM();
        // A random choice plays one clip alone; otherwise all clips become layers. Next needs at
        // least one clip to choose from, which both callers check.
        AudioClip[] played = playRandom ? [clips[Loop.Random.Next(clips.Length)]] : clips;
        music.Init(played, BGMAudioMixerGroup, Owner, ignorePlayByStack);
        bgmList.Insert(0, music);
        return music;
    }

    void PlayOnTop(MorvellanBGM music, float fade)
    {
        currentBGM = music;
        music.Play(fade);
        // The newest piece is at index 0, so trimming from the end spares the one just started.
        while (bgmList.Count > MaxStackSize)
        {
            bgmList[^1].gameObject!.Destroy();
            bgmList.RemoveAt(bgmList.Count - 1);
        }
    }
}
