namespace MorvellanCore;

/// <summary>
/// The game's one player of sounds and music. Music lies on a small stack, so that a screen that
/// closes can return to what played before it.
/// </summary>
public sealed class SoundPlayer : Component
{
    const int LongestStack = 3;

    /// <summary>where music is looked up by name</summary>
    public AudioBundle? audioBundle;

    public Node? sfxGameObject,
        uiSoundGameObject;

    public AudioSource? sfxAudioSource,
        uiSoundAudioSource;

    public Mixer audioMixer = new();

    /// <summary>the newest first</summary>
    public readonly List<MorvellanBGM> bgmList = [];

    public MorvellanBGM? currentBGM;

    public static SoundPlayer? Instance => Only<SoundPlayer>.Instance;

    public MixerGroup MasterAudioMixerGroup => audioMixer.Master;
    public MixerGroup BGMAudioMixerGroup => audioMixer.Music;
    public MixerGroup SFXAudioMixerGroup => audioMixer.Effects;
    public MixerGroup UIAudioMixerGroup => audioMixer.Interface;

    public void PlaySFX(AudioClip? clip) => sfxAudioSource?.PlayOnce(clip);

    public void PlayUISound(AudioClip? clip) => uiSoundAudioSource?.PlayOnce(clip);

    /// <summary>of the effects themselves; the player's setting is the mixer's</summary>
    public void SetSFXVolume(float vol) => sfxAudioSource?.Volume = vol;

    public void PlayNewBGM(
        AudioClip[]? clips,
        float fade,
        bool playRandom = false,
        bool ignorePlayByStack = false
    )
    {
        if (clips is not { Length: > 0 })
            return;
        StopCurrentBGM(fade);
        PlayOnTop(Stacked(clips, playRandom, ignorePlayByStack), fade);
    }

    /// <summary>puts music on the stack that plays once the current music has ended</summary>
    public void StackNewBGM(
        AudioClip[]? clips,
        bool playRandom = false,
        bool ignorePlayByStack = false
    )
    {
        if (clips is { Length: > 0 })
            Stacked(clips, playRandom, ignorePlayByStack);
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

    /// <summary>it stays on the stack</summary>
    public void StopCurrentBGM(float fade)
    {
        currentBGM?.Stop(fade);
        currentBGM = null;
    }

    public void PlayPreviousBGM(float fade)
    {
        if (bgmList.Count < 2)
            return;
        if (currentBGM is { } left)
        {
            bgmList.Remove(left);
            StopCurrentBGM(fade);
            left.fadeStop!.Then(left.gameObject!.Destroy);
        }
        currentBGM = bgmList[0];
        currentBGM.time = 0;
        currentBGM.PlayByStack(fade);
    }

    protected override void OnCreate()
    {
        if (!Only<SoundPlayer>.KeepFirst(this))
            return;
        sfxGameObject ??= Child("SFX", sfxAudioSource = new() { Output = SFXAudioMixerGroup });
        uiSoundGameObject ??= Child(
            "UI Sound",
            uiSoundAudioSource = new() { Output = UIAudioMixerGroup }
        );
    }

    protected override void OnDestroy() => sfxGameObject?.Destroy();

    Node Child(string name, AudioSource source) =>
        Owner.Add(new Node { Name = name, Components = [source] });

    AudioClip[] Load(string[]? clippaths) =>
        [.. (clippaths ?? []).Select(path => audioBundle?.Load(path)).OfType<AudioClip>()];

    MorvellanBGM Stacked(AudioClip[] clips, bool playRandom, bool ignorePlayByStack)
    {
        var music = new MorvellanBGM();
        AudioClip[] played = playRandom ? [clips[Random.Shared.Next(clips.Length)]] : clips;
        music.Init(played, BGMAudioMixerGroup, Owner, ignorePlayByStack);
        bgmList.Insert(0, music);
        return music;
    }

    void PlayOnTop(MorvellanBGM music, float fade)
    {
        currentBGM = music;
        music.Play(fade);
        while (bgmList.Count > LongestStack)
        {
            bgmList[^1].gameObject!.Destroy();
            bgmList.RemoveAt(bgmList.Count - 1);
        }
    }
}
