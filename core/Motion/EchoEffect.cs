namespace MorvellanCore;

/// <summary>Leaves a trail of fading copies of a picture at its node's past positions.</summary>
public class EchoEffect : Component
{
    public Template? sprite;

    /// <summary>The period in which echoes spawn, from X to Y seconds.</summary>
    public Vec2 spawnTime = (0, 1);
    public float spawnBtwTime = .1f,
        lifeTime = .5f;
    public Func<float, float> alphaOverLifeTime = static t => 1 - t,
        sizeOverLifeTime = static _ => 1;

    float elapsed = 999,
        totalElapsed;

    protected override void OnUpdate()
    {
        totalElapsed += Clock.Delta;
        if (totalElapsed < spawnTime.X || totalElapsed > spawnTime.Y)
            return;
        elapsed += Clock.Delta;
        if (elapsed < spawnBtwTime || sprite == null)
            return;
        elapsed = 0;
        Spawn(sprite());
    }

    /// <summary>
    /// Echoes become siblings of the node, not children, so that they stay in place and outlive it.
    /// </summary>
    void Spawn(Node echo)
    {
        Owner.Add(echo);
        var place = echo.Place;
        var scale = echo.Scale * Owner.Scale;
        (Owner.Parent ?? Owner).Add(echo, Owner.SiblingIndex);
        echo.Turn += Owner.Turn;
        echo.Active = true;
        Tween
            .Run(
                lifeTime,
                life =>
                {
                    echo.Alpha = alphaOverLifeTime(life);
                    echo.Scale = scale * sizeOverLifeTime(life);
                    echo.Place = place;
                }
            )
            .OwnedBy(echo)
            .Then(echo.Destroy);
    }
}
