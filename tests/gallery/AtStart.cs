namespace Morvellan.Gallery;

/// <summary>Runs an action in the first frame, when the whole scene has been created.</summary>
sealed class AtStart(Action action) : Component
{
    protected override void OnStart() => action();
}
