layout(location = 0) in vec2 aPosition;
layout(location = 1) in vec2 aTexture;
layout(location = 2) in vec4 aColour;
layout(location = 3) in vec4 aSecond;
layout(location = 4) in vec3 aLook;
layout(location = 5) in vec2 aTone;
uniform mat4 uToClip;
uniform float uPixels;        // pixels in a unit of the positions
out vec2 vTexture;
out vec4 vColour, vSecond;    // multiplied by alpha
flat out vec3 vLook;
out vec2 vTone;

void main()
{
    vTexture = aTexture;
    vColour = vec4(aColour.rgb * aColour.a, aColour.a);
    vSecond = vec4(aSecond.rgb * aSecond.a, aSecond.a);
    vLook = aLook * uPixels;
    vTone = aTone;
    gl_Position = uToClip * vec4(aPosition, 0., 1.);
}
