// Lines, trails and sprites: flat colours behind fog. Blend ONE, ONE_MINUS_SRC_ALPHA.
in vec2 vPicture;
in vec4 vColour, vMist;
out vec4 oColour;
uniform sampler2D uPicture;  // colours multiplied by alpha
uniform vec4 uColour;
uniform vec3 uGlow;
void main() {
    vec4 picture = texture(uPicture, vPicture);
    vec3 c = picture.rgb / max(picture.a, 0.001) * vColour.rgb * uColour.rgb;
    float a = picture.a * vColour.a * uColour.a;
    oColour = vec4(tone(mix(c * c + uGlow, vMist.rgb, vMist.a)) * a, a);
}
