namespace Morvellan.Tests;

/// <summary>
/// Declares that a test provokes warnings or errors that contain one of these texts.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
sealed class MayLogAttribute(params string[] texts) : Attribute
{
    public string[] Texts => texts;
}
