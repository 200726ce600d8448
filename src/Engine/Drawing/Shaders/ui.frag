in vec2 vTexture;
in vec4 vColour;
in vec4 vSecond;
flat in vec3 vLook;
in vec2 vTone;               // share of grey, and its brightness
uniform sampler2D uGlyphs;
uniform sampler2D uSprites;
uniform int uIsShape;        // 1 while a mask is drawn: only its solid pixels count
out vec4 oColour;

// the colour is multiplied by alpha, so its grey is as well
vec4 toned(vec4 c) { return vec4(mix(c.rgb, vec3(dot(c.rgb, vec3(.3, .59, .11)) * vTone.y), vTone.x), c.a); }

void main()
{
    if (vLook.z > 0.)
    {
        // a glyph: its signed distance in pixels gives the face and, further out, the outline
        float d = (texture(uGlyphs, vTexture).r - .5) * vLook.z + vLook.y;
        float face = clamp(d + .5, 0., 1.) * vColour.a, edge = clamp(d + vLook.x + .5, 0., 1.) * vSecond.a;
        float alpha = vLook.x > 0. ? max(face, edge) : face;
        oColour = toned(vec4(vColour.rgb * face + vSecond.rgb * edge * (1. - face), alpha));
        return;
    }
    vec4 picture = vTexture == vec2(0.) ? vec4(1.) : texture(uSprites, vTexture);
    oColour = toned(picture * vec4(vColour.rgb * vColour.a, vColour.a));
    if (uIsShape == 1 && picture.a < .5) discard;
}
